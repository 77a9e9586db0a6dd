// Lays pictures out on pages and writes those, with the list that the game reads (src/platform/draw/Pictures.h).
const fs = require('fs');
const path = require('path');
const { together } = require('./draw-all.js');
const { cached, hash, read } = require('./pixels.js');
const { sharp } = require('./render.js');
const { placeOf } = require('./sets.js');

const largest = 2048;
const packerModule = import('maxrects-packer/dist/maxrects-packer.mjs');  // its form for require() is broken
const rim = 4;  // clear pixels around each picture: its edges stay smooth when it is turned or drawn small

// [{name, width, height, pictures: [{..., at}]}]: those of one group share pages, large ones and tiles have their own.
function pagesOf(name, pictures, { MaxRectsPacker }) {
  const isAlone = ({ how, width, height }) => how.window || Math.max(width, height) + 2 * rim > largest || width * height > largest * largest / 3;
  const packer = new MaxRectsPacker(largest, largest, rim, { smart: true, pot: true, square: false, border: rim });
  const unique = new Map(pictures.filter(one => !isAlone(one)).map(one => [one.file, one]));
  packer.addArray([...unique.values()].map(one => ({ width: one.width + rim, height: one.height + rim, file: one.file })));
  const shared = packer.bins.map((bin, i) => {
    const places = new Map(bin.rects.map(rect => [rect.file, [rect.x + rim / 2, rect.y + rim / 2]]));
    return { name: `${name}-${i + 1}`, width: bin.width, height: bin.height, pictures: pictures.filter(one => places.has(one.file)).map(one => ({ ...one, at: places.get(one.file) })) };
  });
  const alone = pictures.filter(isAlone).map(one => {
    const clear = one.how.window ? 0 : rim;  // tiles meet without a seam
    return { name: one.name.replaceAll('/', '-'), width: one.width + 2 * clear, height: one.height + 2 * clear, pictures: [{ ...one, at: [clear, clear] }] };
  });
  return [...shared, ...alone];
}

async function draw({ width, height, pictures }) {
  const key = hash(JSON.stringify([width, height, pictures.map(one => [path.basename(one.file), one.at])]), fs.readFileSync(__filename));
  return cached(`pages/${key}.png`, async to => {
    const page = Buffer.alloc(width * height * 4);
    for (const one of new Map(pictures.map(picture => [picture.file, picture])).values()) {
      const { pixels } = await read(one.file);
      for (let y = 0; y < one.height; y++) pixels.copy(page, ((one.at[1] + y) * width + one.at[0]) * 4, y * one.width * 4, (y + 1) * one.width * 4);
    }
    await sharp(page, { raw: { width, height, channels: 4 } }).png({ compressionLevel: 6 }).toFile(to);
  });
}

const entry = ({ at, width, height, scale, box: [left, top], panel, slice, place }, page) => {
  const size = [width / scale, height / scale];
  let anchor = [-left, -top];
  // Some have their anchor in the middle; their size then tells what a finger may touch, unless they can be stretched.
  const middle = panel && Math.max(...anchor) > 20 && anchor[0] > size[0] / 4;
  if (middle && slice) anchor = anchor.map((value, i) => value - panel[i] / 2);
  return { page, at, size, anchor, scale: scale === 2 ? undefined : scale, panel: middle && !slice ? undefined : panel, slice, place };
};

// Writes atlas/PAGE.png; gives the pages and what belongs into each pictures/SET.json.
async function writeAtlases(out, pictures) {
  const packer = await packerModule;
  const groups = {}, sets = {};
  for (const picture of pictures) {
    const { set, pages } = placeOf(picture.sheet);
    ((groups[pages] ??= { set, pictures: [] }).pictures).push(picture);
  }
  const pages = Object.entries(groups).flatMap(([name, group]) => pagesOf(name, group.pictures, packer).map(page => ({ ...page, set: group.set })));
  for (const folder of ['atlas', 'pictures']) fs.mkdirSync(path.join(out, folder), { recursive: true });
  await together(pages, async page => place(await draw(page), path.join(out, 'atlas', `${page.name}.png`)));
  for (const { name, set, pictures: shown } of pages) {
    const list = sets[set] ??= { pages: [], pictures: {} };
    for (const one of shown) list.pictures[one.name] = entry(one, list.pages.length);
    list.pages.push(`atlas/${name}.png`);
  }
  return { sets, pages };
}

// The same file under another name: no second copy on the disk where that can be had.
function place(file, to) {
  const unfinished = `${to}.${process.pid}`;
  try { fs.linkSync(file, unfinished); } catch { fs.copyFileSync(file, unfinished); }
  fs.renameSync(unfinished, to);
  fs.rmSync(unfinished, { force: true });  // still there if both names meant the same file already
}

module.exports = { writeAtlases };
