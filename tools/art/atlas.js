// Lays pictures out on pages and writes those, with the list that the game reads (src/platform/draw/Pictures.h).
const fs = require('fs');
const path = require('path');
const { hands } = require('./draw-all.js');
const { together } = require('./measure.js');
const { homeOf, homes } = require('./packs.js');
const { cached, hash, read } = require('./pixels.js');
const { sharp } = require('./render.js');
const { placeOf } = require('./sets.js');

const packerModule = import('maxrects-packer/dist/maxrects-packer.mjs');  // its form for require() is broken
const rim = 4;  // clear pixels around each picture: its edges stay smooth when it is turned or drawn small
const most = 500, largest = 4096;  // pixels of pages that pictures share; of any
const large = 250;  // from here on they stand alone

// Software drivers compile a program of their own for textures with a side that is a power of two, in the middle of a frame.
// So neither a page has one nor its copies of half the size.
function side(length) {
  const even = Math.ceil(length / 4) * 4, power = 2 ** Math.floor(Math.log2(even));
  return Math.max(even, power * 9 / 8);
}

// Pages that hold some pictures: [{name, width, height, pictures: [{..., at}]}]. Equal ones lie there once.
function packed(name, pictures, size, { MaxRectsPacker }) {
  const packer = new MaxRectsPacker(size, size, rim, { smart: true, pot: false, square: false, border: rim });
  const places = new Map(pictures.map(one => [one.file, { width: one.width + rim, height: one.height + rim, sheet: one.sheet }]));
  for (const sheet of new Set(pictures.map(one => one.sheet))) packer.addArray([...places.values()].filter(one => one.sheet === sheet));
  if (packer.rects.length !== places.size) throw new Error(`${name} has a picture larger than ${size} pixels`);
  return packer.bins.map((bin, i) => ({ name: `${name}-${i + 1}`, width: side(bin.width), height: side(bin.height),
    pictures: pictures.filter(one => bin.rects.includes(places.get(one.file))).map(one => {
      const { x, y } = places.get(one.file);
      return { ...one, at: [x + rim / 2, y + rim / 2] };
    }) }));
}

// A page takes memory as a whole as soon as one of its pictures shows. Only small ones share pages, therefore, with others
// of their group; a figure is seen as a whole and has one of its own. Tiles of maps have no rim, so that they meet without
// a seam.
function pagesOf(name, pictures, packer) {
  if (name.startsWith('common-figure-')) return packed(name, pictures, largest, packer);
  const tiles = pictures.filter(one => one.how.window), others = pictures.filter(one => !one.how.window);
  const isLarge = one => Math.max(one.width, one.height) > large;
  const alone = others.filter(isLarge), files = [...new Set(alone.map(one => one.file))];
  const fileName = one => one.replaceAll('/', '-');
  return [...packed(name, others.filter(one => !isLarge(one)), most, packer),
    ...files.map(file => alone.filter(one => one.file === file)).flatMap(same => packed(fileName(same[0].name), same, largest, packer)),
    ...tiles.map(one => ({ ...one, name: fileName(one.name), pictures: [{ ...one, at: [0, 0] }] }))];
}

async function draw({ width, height, pictures }) {
  const key = hash(JSON.stringify([width, height, pictures.map(one => [path.basename(one.file), one.at])]), fs.readFileSync(__filename));
  return cached(`pages/${key}.png`, async to => {
    const page = Buffer.alloc(width * height * 4);
    for (const one of new Map(pictures.map(picture => [picture.file, picture])).values()) {
      const { pixels } = await read(one.file);
      const [x, top] = one.at, row = one.width * 4;
      for (let y = 0; y < one.height; y++) pixels.copy(page, ((top + y) * width + x) * 4, y * row, (y + 1) * row);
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

// Writes atlas/PAGE.png where its set lives; gives the pages and what belongs into each pictures/SET.json.
async function writeAtlases(out, pictures) {
  const packer = await packerModule;
  const groups = {}, sets = {};
  for (const picture of pictures) {
    const { set, pages } = placeOf(picture.sheet, picture.name);
    ((groups[pages] ??= { set, pictures: [] }).pictures).push(picture);
  }
  const pages = Object.entries(groups).flatMap(([name, group]) =>
    pagesOf(name, group.pictures, packer).map(page => ({ ...page, set: group.set })));
  for (const home of homes(out)) for (const folder of ['atlas', 'pictures']) fs.mkdirSync(path.join(home, folder), { recursive: true });
  await together(pages, async page => place(await draw(page), path.join(homeOf(out, 'set', page.set), 'atlas', `${page.name}.png`)), hands);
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
