// Packs pictures into pages and writes them, with the list that the game reads (src/platform/draw/Pictures.h).
const fs = require('fs');
const path = require('path');
const { hands } = require('./draw-all.js');
const { together } = require('./measure.js');
const { homeOf, homes } = require('./packs.js');
const { cached, hash, read } = require('./pixels.js');
const { sharp } = require('./render.js');
const { placeOf } = require('./sets.js');

const packerModule = import('maxrects-packer/dist/maxrects-packer.mjs');  // its CommonJS build is broken
const rim = 4;  // transparent pixels around each picture keep its edges smooth when it is rotated or scaled down
const maxSharedPage = 500, maxPage = 4096;  // maximum size in pixels of shared pages, and of any page
const maxSharedPicture = 250;  // pictures larger than this have a page of their own

// For textures with a power-of-two side, software drivers compile a separate program in the middle of a frame. So neither the
// pages nor their half-size mipmaps have such a side.
function side(length) {
  const even = Math.ceil(length / 4) * 4, power = 2 ** Math.floor(Math.log2(even));
  return Math.max(even, power * 9 / 8);
}

// Packs pictures into pages: [{name, width, height, pictures: [{..., at}]}]. Identical pictures are stored once.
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

// A whole page takes up memory as soon as one of its pictures is visible. So only small pictures of the same group share pages.
// The parts of a figure are always visible together and share a page of any size. Map tiles have no rim, so that they join
// without a seam.
function pagesOf(name, pictures, packer) {
  if (name.startsWith('common-figure-')) return packed(name, pictures, maxPage, packer);
  const tiles = pictures.filter(one => one.how.window), others = pictures.filter(one => !one.how.window);
  const isLarge = one => Math.max(one.width, one.height) > maxSharedPicture;
  const largePictures = others.filter(isLarge), files = [...new Set(largePictures.map(one => one.file))];
  const fileName = one => one.replaceAll('/', '-');
  return [...packed(name, others.filter(one => !isLarge(one)), maxSharedPage, packer),
    ...files.map(file => largePictures.filter(one => one.file === file)).flatMap(copies => packed(fileName(copies[0].name), copies, maxPage, packer)),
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
  // Some panels have their anchor in the middle. Unless they can be stretched, their size is that of the touch area.
  const middle = panel && Math.max(...anchor) > 20 && anchor[0] > size[0] / 4;
  if (middle && slice) anchor = anchor.map((value, i) => value - panel[i] / 2);
  return { page, at, size, anchor, scale: scale === 2 ? undefined : scale, panel: middle && !slice ? undefined : panel, slice, place };
};

// Writes atlas/PAGE.png to the folder of its set. Returns the pages and the content of each pictures/SET.json.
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
  await together(pages, async page => linkFile(await draw(page), path.join(homeOf(out, 'set', page.set), 'atlas', `${page.name}.png`)), hands);
  for (const { name, set, pictures: shown } of pages) {
    const list = sets[set] ??= { pages: [], pictures: {} };
    for (const one of shown) list.pictures[one.name] = entry(one, list.pages.length);
    list.pages.push(`atlas/${name}.png`);
  }
  return { sets, pages };
}

// Links the file under another name, to save disk space, or copies it if that fails.
function linkFile(file, target) {
  const unfinished = `${target}.${process.pid}`;
  try { fs.linkSync(file, unfinished); } catch { fs.copyFileSync(file, unfinished); }
  fs.renameSync(unfinished, target);
  fs.rmSync(unfinished, { force: true });  // renaming does nothing if both names are links to the same file
}

module.exports = { writeAtlases };
