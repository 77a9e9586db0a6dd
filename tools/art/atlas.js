// Packs pictures into pages and writes the pages. Also creates the lists of pictures that the game reads, which
// src/platform/draw/Pictures.h describes.
const fs = require('fs');
const path = require('path');
const { cached } = require('../cache.js');
const { workerCount } = require('./draw-all.js');
const mapConcurrent = require('./map-concurrent.js');
const { outputFolderOf, outputFolders } = require('./packs.js');
const { sharp } = require('./render.js');
const { findSet } = require('./sets.js');
const { hash, readPixels } = require('./sprite-cache.js');

const packerModule = import('maxrects-packer/dist/maxrects-packer.mjs'); // its CommonJS build is broken
// Pictures are twice this many pixels apart, so that their edges stay smooth when they are rotated or scaled down.
const border = 4;
const maxSharedPageSize = 500; // pixels
const maxPageSize = 4096;
const maxSharedPictureSize = 250; // larger pictures have a page of their own
const defaultScale = 2; // pixels per canvas unit, for entries without a `scale`

// The width or height of a page. If it were a power of two, a software renderer would compile a shader variant for
// that texture in the middle of a frame. The same goes for its mipmaps. From 9/8 of a power of two on, only tiny
// mipmaps have such a side.
function pageSide(minLength) {
  const length = Math.ceil(minLength / 4) * 4;
  const power = 2 ** Math.floor(Math.log2(length));
  return Math.max(length, (power * 9) / 8);
}

// Returns pages: [{name, width, height, pictures: [{..., position}]}]. Pictures from the same sheet lie close
// together, and identical ones (with the same cacheName) are stored once.
function packPages(name, pictures, maxSize, MaxRectsPacker) {
  const packer = new MaxRectsPacker(maxSize, maxSize, border, { smart: true, pot: false, square: false, border });
  const rects = new Map(
    pictures.map(({ cacheName, width, height, sheet }) => [
      cacheName,
      { width: width + border, height: height + border, sheet },
    ]),
  );
  for (const sheet of new Set(pictures.map(picture => picture.sheet)))
    packer.addArray([...rects.values()].filter(rect => rect.sheet === sheet));
  if (packer.rects.length !== rects.size) throw new Error(`${name} has a picture larger than ${maxSize} pixels`);
  return packer.bins.map((bin, i) => ({
    name: `${name}-${i + 1}`,
    width: pageSide(bin.width),
    height: pageSide(bin.height),
    pictures: pictures
      .filter(picture => bin.rects.includes(rects.get(picture.cacheName)))
      .map(picture => {
        const { x, y } = rects.get(picture.cacheName);
        return { ...picture, position: [x + border / 2, y + border / 2] };
      }),
  }));
}

// The pages for a page group (sets.js). A whole page takes up memory as soon as one of its pictures is visible, so
// only small pictures share pages. The parts of a figure are needed together and share a large page.
// Tiles of maps and of the resort's land have a page each, without a border, so that they join without a seam.
function pagesOfGroup(name, pictures, MaxRectsPacker) {
  if (name.startsWith('common-figure-')) return packPages(name, pictures, maxPageSize, MaxRectsPacker);
  const isTile = picture => Boolean(picture.options.area); // only tiles are cut out of a larger drawing
  const isLarge = picture => Math.max(picture.width, picture.height) > maxSharedPictureSize;
  const tiles = pictures.filter(isTile);
  const sprites = pictures.filter(picture => !isTile(picture));
  const largeSprites = sprites.filter(isLarge);
  const copiesOf = cacheName => largeSprites.filter(sprite => sprite.cacheName === cacheName);
  const pageName = picture => picture.name.replaceAll('/', '-');
  const smallSprites = sprites.filter(sprite => !isLarge(sprite));
  return [
    ...packPages(name, smallSprites, maxSharedPageSize, MaxRectsPacker),
    ...[...new Set(largeSprites.map(sprite => sprite.cacheName))]
      .map(copiesOf)
      .flatMap(copies => packPages(pageName(copies[0]), copies, maxPageSize, MaxRectsPacker)),
    ...tiles.map(tile => ({ ...tile, name: pageName(tile), pictures: [{ ...tile, position: [0, 0] }] })),
  ];
}

// Returns the path of the page's cached PNG file.
async function drawPage({ width, height, pictures }) {
  // The key includes the code of this file, so that pages are drawn again when it changes.
  const key = hash(
    JSON.stringify([width, height, pictures.map(picture => [path.basename(picture.cacheName), picture.position])]),
    fs.readFileSync(__filename),
  );
  return cached(`pages/${key}.png`, async file => {
    const page = Buffer.alloc(width * height * 4);
    const uniquePictures = new Map(pictures.map(picture => [picture.cacheName, picture])).values();
    for (const picture of uniquePictures) {
      const pixels = await readPixels(picture.cacheName);
      const [left, top] = picture.position;
      const rowBytes = picture.width * 4;
      for (let y = 0; y < picture.height; y++)
        pixels.copy(page, ((top + y) * width + left) * 4, y * rowBytes, (y + 1) * rowBytes);
    }
    await sharp(page, { raw: { width, height, channels: 4 } })
      .png({ compressionLevel: 6 })
      .toFile(file);
  });
}

// The entry of a picture in pictures/SET.json.
function toListEntry({ position, width, height, scale, box: [left, top], panel, slice }, page) {
  const size = [width / scale, height / scale];
  let anchor = [-left, -top];
  // A panel is drawn with its anchor in the top left corner or in the centre. An anchor in the corner isn't exactly
  // [0, 0], because the picture includes the panel's shadow.
  const isCentred = panel && Math.max(...anchor) > 20 && anchor[0] > size[0] / 4;
  // In the list, the anchor of a panel is always the corner. A centred picture without a `slice` is no panel: its
  // `panel` is only a touch area and is left out.
  if (isCentred && slice) anchor = anchor.map((value, i) => value - panel[i] / 2);
  return {
    page,
    at: position,
    size,
    anchor,
    scale: scale === defaultScale ? undefined : scale,
    panel: isCentred && !slice ? undefined : panel,
    slice,
  };
}

// Writes atlas/PAGE.png to the output folder of its set. Returns the pages and the content of each pictures/SET.json.
async function writeAtlases(out, pictures) {
  const { MaxRectsPacker } = await packerModule;
  const groups = {};
  const sets = {};
  for (const picture of pictures) {
    const { set, pageGroup } = findSet(picture.sheet, picture.name);
    (groups[pageGroup] ??= { set, pictures: [] }).pictures.push(picture);
  }
  const pages = Object.entries(groups).flatMap(([name, group]) =>
    pagesOfGroup(name, group.pictures, MaxRectsPacker).map(page => ({ ...page, set: group.set })),
  );
  for (const output of outputFolders(out))
    for (const folder of ['atlas', 'pictures']) fs.mkdirSync(path.join(output, folder), { recursive: true });
  const writePage = async page =>
    linkFile(await drawPage(page), path.join(outputFolderOf(out, 'set', page.set), 'atlas', `${page.name}.png`));
  await mapConcurrent(pages, writePage, workerCount);
  for (const page of pages) {
    const list = (sets[page.set] ??= { pages: [], pictures: {} });
    for (const picture of page.pictures) list.pictures[picture.name] = toListEntry(picture, list.pages.length);
    list.pages.push(`atlas/${page.name}.png`);
  }
  return { sets, pages };
}

// Creates a hard link to the file, to save disk space, or copies it if that fails.
function linkFile(file, target) {
  const temporaryFile = `${target}.${process.pid}`;
  try {
    fs.linkSync(file, temporaryFile);
  } catch {
    fs.copyFileSync(file, temporaryFile);
  }
  fs.renameSync(temporaryFile, target);
  fs.rmSync(temporaryFile, { force: true }); // renaming does nothing if both names are links to the same file
}

module.exports = { writeAtlases };
