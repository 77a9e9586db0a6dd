// Renders sprites for the atlas, with premultiplied alpha, and caches them.
// Areas are [left, top, width, height], boxes [left, top, right, bottom], scales in pixels per canvas unit.
// toSvg(left, top, width, height) returns an area of a drawing as plain SVG, relative to the drawing's anchor.
const { createHash } = require('crypto');
const fs = require('fs');
const path = require('path');
const { promisify } = require('util');
const zlib = require('zlib');
const { cacheFolder, cached } = require('../cache.js');
const { rasterise } = require('./render.js');

const hash = (...data) =>
  data
    .reduce((sum, part) => sum.update(part), createHash('sha256'))
    .digest('hex')
    .slice(0, 32);
// Part of each sprite's cache key: after a change to this file or a new version of sharp, all are rendered again.
const rendererHash = hash(fs.readFileSync(__filename), fs.readFileSync(require.resolve('sharp/package.json')));

const maxInvisibleAlpha = 2; // out of 255

// The box around the visible pixels of an image, or null if there are none. The last channel is alpha.
function visibleBox({ data, info: { width, height, channels } }) {
  const isVisible = (x, y) => data[(y * width + x) * channels + channels - 1] > maxInvisibleAlpha;
  const isRowEmpty = y => {
    for (let x = 0; x < width; x++) if (isVisible(x, y)) return false;
    return true;
  };
  let top = 0;
  let bottom = height;
  while (top < height && isRowEmpty(top)) top++;
  if (top === height) return null;
  while (isRowEmpty(bottom - 1)) bottom--;
  const isColumnEmpty = x => {
    for (let y = top; y < bottom; y++) if (isVisible(x, y)) return false;
    return true;
  };
  let left = 0;
  let right = width;
  while (isColumnEmpty(left)) left++;
  while (isColumnEmpty(right - 1)) right--;
  return [left, top, right, bottom];
}

// Renders an area in tiles. That is much faster, because even a small blur takes as long as if it covered the whole
// image.
// Blurs are cut off at the edge of an image, so the tiles of large areas get a margin that is removed afterwards. A
// small area is a single tile, which already includes some empty space around the sprite.
const maxTileSize = 1024;
async function renderArea(toSvg, [left, top, width, height], scale) {
  const margin = Math.max(width, height) > 640 ? 32 : 0;
  const marginPixels = margin * scale;
  const info = { width: width * scale, height: height * scale, channels: 4 };
  const data = Buffer.alloc(info.width * info.height * 4);
  const renderTile = async (x, y) => {
    const tileWidth = Math.min(maxTileSize, width - x);
    const tileHeight = Math.min(maxTileSize, height - y);
    const svg = toSvg(left + x - margin, top + y - margin, tileWidth + 2 * margin, tileHeight + 2 * margin);
    const tile = await rasterise(svg, scale).ensureAlpha().raw().toBuffer({ resolveWithObject: true });
    for (let row = 0; row < tileHeight * scale; row++) {
      const start = ((marginPixels + row) * tile.info.width + marginPixels) * 4;
      tile.data.copy(data, ((y * scale + row) * info.width + x * scale) * 4, start, start + tileWidth * scale * 4);
    }
  };
  const tiles = [];
  for (let y = 0; y < height; y += maxTileSize)
    for (let x = 0; x < width; x += maxTileSize) tiles.push(renderTile(x, y));
  await Promise.all(tiles);
  return { data, info };
}
const renderAlpha = (toSvg, area, scale) =>
  rasterise(toSvg(...area), scale)
    .ensureAlpha()
    .extractChannel(3)
    .raw()
    .toBuffer({ resolveWithObject: true });

// The smallest number of canvas units that is a whole number of pixels. The edges of a picture are multiples of it.
const gridFor = scale => [1, 2, 4, 8].find(units => Number.isInteger(units * scale));
const expandToGrid = (box, grid) =>
  box.map((value, i) => (i < 2 ? Math.floor(value / grid) : Math.ceil(value / grid)) * grid);

// Large pictures, such as the walls of rooms, need less detail.
const defaultScale = (width, height) => (Math.max(width, height) > 1020 ? 1.5 : 2);

// Finds the visible area at a low resolution first, then renders only that at the final one. If the picture turns out
// to reach the edge of the rendered area, tries again with a larger one.
async function renderCropped(toSvg, requestedScale) {
  const previewOrigin = -2000;
  const previewScale = 1 / 10;
  const margin = 16;
  const previewBox = visibleBox(await renderAlpha(toSvg, [previewOrigin, previewOrigin, 6000, 4000], previewScale));
  if (!previewBox) throw new Error('is empty'); // draw-all.js puts the picture's name before this
  let box = previewBox.map(value => value / previewScale + previewOrigin);
  for (;;) {
    const scale = requestedScale || defaultScale(box[2] - box[0], box[3] - box[1]);
    const grid = gridFor(scale);
    const [left, top, right, bottom] = expandToGrid(
      [box[0] - margin, box[1] - margin, box[2] + margin, box[3] + margin],
      grid,
    );
    const image = await renderArea(toSvg, [left, top, right - left, bottom - top], scale);
    const imageBox = visibleBox(image);
    if (!imageBox) throw new Error('is empty');
    const canvasBox = imageBox.map((value, i) => value / scale + [left, top][i % 2]);
    box = expandToGrid(canvasBox, grid);
    const isComplete = box[0] > left && box[1] > top && box[2] < right && box[3] < bottom;
    if (!isComplete) continue;
    const boxInImage = box.map((value, i) => (value - [left, top][i % 2]) * scale);
    return { scale, box, ...crop(image, boxInImage) };
  }
}

function crop({ data, info }, [left, top, right, bottom]) {
  const width = right - left;
  const height = bottom - top;
  const pixels = Buffer.alloc(width * height * 4);
  for (let y = 0; y < height; y++)
    data.copy(pixels, y * width * 4, ((top + y) * info.width + left) * 4, ((top + y) * info.width + right) * 4);
  premultiplyAlpha(pixels);
  return { width, height, pixels };
}

function premultiplyAlpha(pixels) {
  for (let i = 0; i < pixels.length; i += 4) {
    const alpha = pixels[i + 3];
    if (alpha < 255)
      for (let channel = 0; channel < 3; channel++) pixels[i + channel] = (pixels[i + channel] * alpha + 127) / 255;
  }
}

// The file of a cached sprite consists of one line of JSON with its properties, followed by its compressed pixels.
async function writeSprite(file, { pixels, ...properties }) {
  const compressed = await promisify(zlib.deflate)(pixels, { level: 1, chunkSize: 1 << 20 });
  fs.writeFileSync(file, Buffer.concat([Buffer.from(`${JSON.stringify(properties)}\n`), compressed]));
}
function readProperties(file) {
  const start = Buffer.alloc(300); // the first line is shorter than that
  const handle = fs.openSync(file);
  fs.readSync(handle, start);
  fs.closeSync(handle);
  return JSON.parse(start.subarray(0, start.indexOf('\n')));
}
async function readPixels(cacheName) {
  const data = fs.readFileSync(path.join(cacheFolder, cacheName));
  const lineEnd = data.indexOf('\n');
  const { width, height } = JSON.parse(data.subarray(0, lineEnd));
  return promisify(zlib.inflate)(data.subarray(lineEnd + 1), { chunkSize: width * height * 4 + 64 });
}

// Renders a sprite, unless it is cached. If `area` is given, renders exactly that and requires a `scale`, otherwise
// all that is visible.
// Returns {cacheName, scale, box, width, height}. The box is in canvas units around the anchor, the size in pixels.
async function renderSprite(toSvg, { scale, area } = {}) {
  const drawing = toSvg(0, 0, 1, 1); // contains the whole drawing, however small the area
  const key = hash(rendererHash, drawing, area ? JSON.stringify([area, scale]) : String(scale));
  const cacheName = `pictures/${key.slice(0, 2)}/${key}`;
  const file = await cached(cacheName, async temporaryFile => {
    if (!area) return writeSprite(temporaryFile, await renderCropped(toSvg, scale));
    const [left, top, width, height] = area;
    const image = await renderArea(toSvg, area, scale);
    return writeSprite(temporaryFile, {
      scale,
      box: [left, top, left + width, top + height],
      ...crop(image, [0, 0, image.info.width, image.info.height]),
    });
  });
  return { cacheName, ...readProperties(file) };
}

module.exports = { renderSprite, readPixels, hash };
