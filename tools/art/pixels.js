// Renders sprites for the atlas: cropped to the visible area, with premultiplied alpha.
// Each result is cached by the hash of its drawing, in the folder given by tools/cache-folder.js. Several builds may use that
// folder at the same time.
const { createHash } = require('crypto');
const fs = require('fs');
const path = require('path');
const { promisify } = require('util');
const { threadId } = require('worker_threads');
const zlib = require('zlib');
const cache = require('../cache-folder.js');
const { paint } = require('./render.js');

const hash = (...parts) => parts.reduce((sum, part) => sum.update(part), createHash('sha256')).digest('hex').slice(0, 32);
const version = hash(fs.readFileSync(__filename), fs.readFileSync(require.resolve('sharp/package.json')));

// Returns the path of a cached file, which `make` writes if it doesn't exist yet. Other builds never see an unfinished file.
let unfinishedCount = 0;
async function cached(name, make) {
  const file = path.join(cache, name), unfinished = `${file}.${process.pid}-${threadId}-${++unfinishedCount}`;
  if (fs.existsSync(file)) return file;
  fs.mkdirSync(path.dirname(file), { recursive: true });
  await make(unfinished);
  fs.renameSync(unfinished, file);
  return file;
}

// The visible area of an image: [left, top, right, bottom] in pixels, or null if it is empty. The last channel is the alpha.
function visibleBox({ data, info: { width, height, channels } }) {
  const isSeen = (x, y) => data[(y * width + x) * channels + channels - 1] > 2;
  const rowIsEmpty = y => { for (let x = 0; x < width; x++) if (isSeen(x, y)) return false; return true; };
  let top = 0, bottom = height;
  while (top < height && rowIsEmpty(top)) top++;
  if (top === height) return null;
  while (rowIsEmpty(bottom - 1)) bottom--;
  const columnIsEmpty = x => { for (let y = top; y < bottom; y++) if (isSeen(x, y)) return false; return true; };
  let left = 0, right = width;
  while (columnIsEmpty(left)) left++;
  while (columnIsEmpty(right - 1)) right--;
  return [left, top, right, bottom];
}

// Paints a window piece by piece, because the time grows with its size multiplied by the number of blurs. Blurs are cut off at
// the edge of a piece, so each piece gets a margin that is removed afterwards. Small pictures have enough room around them.
const maxPieceSize = 1024;
async function renderWindow(draw, [left, top, width, height], scale) {
  const margin = Math.max(width, height) > 640 ? 32 : 0;
  const info = { width: width * scale, height: height * scale, channels: 4 }, data = Buffer.alloc(info.width * info.height * 4);
  const paintPiece = async (x, y) => {
    const [w, h] = [Math.min(maxPieceSize, width - x), Math.min(maxPieceSize, height - y)], marginPixels = margin * scale;
    const window = [left + x - margin, top + y - margin, w + 2 * margin, h + 2 * margin];
    const painted = await paint(draw(...window), scale).ensureAlpha().raw().toBuffer({ resolveWithObject: true });
    for (let line = 0; line < h * scale; line++) {
      const from = ((marginPixels + line) * painted.info.width + marginPixels) * 4;
      painted.data.copy(data, ((y * scale + line) * info.width + x * scale) * 4, from, from + w * scale * 4);
    }
  };
  const pieces = [];
  for (let y = 0; y < height; y += maxPieceSize) for (let x = 0; x < width; x += maxPieceSize) pieces.push(paintPiece(x, y));
  await Promise.all(pieces);
  return { data, info };
}
const renderAlpha = (draw, window, scale) => paint(draw(...window), scale).ensureAlpha().extractChannel(3).raw().toBuffer({ resolveWithObject: true });

// The smallest number of canvas units that gives whole pixels at this scale. Pictures begin and end on its multiples.
const stepOf = scale => [1, 2, 4, 8].find(step => Number.isInteger(step * scale));
const widen = (box, step) => box.map((value, i) => (i < 2 ? Math.floor(value / step) : Math.ceil(value / step)) * step);

// Two pixels per canvas unit, or 1.5 for large parts of rooms, unless the drawing specifies its own scale.
const scaleFor = (width, height, fine) => fine || (Math.max(width, height) > 1020 ? 1.5 : 2);

// Finds the drawing at a low resolution first, then renders that area at the final one.
async function renderCropped(draw, fine) {
  const preview = visibleBox(await renderAlpha(draw, [-2000, -2000, 6000, 4000], 1 / 10));
  if (!preview) throw new Error('is empty');
  let box = preview.map(value => value * 10 - 2000);
  for (;;) {
    const scale = scaleFor(box[2] - box[0], box[3] - box[1], fine), step = stepOf(scale);
    const [left, top, right, bottom] = widen([box[0] - 16, box[1] - 16, box[2] + 16, box[3] + 16], step);
    const rendered = await renderWindow(draw, [left, top, right - left, bottom - top], scale), visible = visibleBox(rendered);
    if (!visible) throw new Error('is empty');
    box = widen(visible.map((value, i) => value / scale + [left, top][i % 2]), step);
    if (box[0] > left && box[1] > top && box[2] < right && box[3] < bottom)
      return { scale, box, ...crop(rendered, box.map((value, i) => (value - [left, top][i % 2]) * scale)) };
  }
}

function crop({ data, info }, [left, top, right, bottom]) {
  const width = right - left, height = bottom - top, pixels = Buffer.alloc(width * height * 4);
  for (let y = 0; y < height; y++) data.copy(pixels, y * width * 4, ((top + y) * info.width + left) * 4, ((top + y) * info.width + right) * 4);
  return { width, height, pixels: multiplied(pixels) };
}

function multiplied(pixels) {
  for (let i = 0; i < pixels.length; i += 4) {
    const alpha = pixels[i + 3];
    if (alpha < 255) for (let c = 0; c < 3; c++) pixels[i + c] = (pixels[i + c] * alpha + 127) / 255;
  }
  return pixels;
}

// A cached picture consists of one line of JSON with its properties, followed by its compressed pixels.
async function store(file, { pixels, ...properties }) {
  const compressed = await promisify(zlib.deflate)(pixels, { level: 1, chunkSize: 1 << 20 });
  fs.writeFileSync(file, Buffer.concat([Buffer.from(`${JSON.stringify(properties)}\n`), compressed]));
}
async function read(name) {
  const data = fs.readFileSync(path.join(cache, name)), end = data.indexOf('\n');
  const properties = JSON.parse(data.subarray(0, end));
  return { ...properties, pixels: await promisify(zlib.inflate)(data.subarray(end + 1), { chunkSize: properties.width * properties.height * 4 + 64 }) };
}
function readProperties(file) {
  const start = Buffer.alloc(300), handle = fs.openSync(file);
  fs.readSync(handle, start);
  fs.closeSync(handle);
  return JSON.parse(start.subarray(0, start.indexOf('\n')));
}

// Returns {file in the cache, scale, box: [left, top, right, bottom] around the anchor, width, height in pixels}. A window is
// not cropped.
async function drawn(draw, { fine, scale, window } = {}) {
  const key = hash(version, draw(0, 0, 1, 1), window ? JSON.stringify([window, scale]) : String(fine));
  const file = `pictures/${key.slice(0, 2)}/${key}`, cachedFile = await cached(file, async to => {
    if (!window) return store(to, await renderCropped(draw, fine));
    const [left, top, width, height] = window, rendered = await renderWindow(draw, window, scale);
    return store(to, { scale, box: [left, top, left + width, top + height], ...crop(rendered, [0, 0, rendered.info.width, rendered.info.height]) });
  });
  return { file, ...readProperties(cachedFile) };
}

module.exports = { drawn, read, cached, hash };
