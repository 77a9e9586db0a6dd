// Lines, shapes and icons that are drawn directly in a layout, not on a sheet, become inline pictures: sprites on
// generated sheets, named "inline/SHEET/NAME". Equal drawings share one picture.
const fs = require('fs');
const path = require('path');
const mapConcurrent = require('../art/map-concurrent.js');
const { artFolder, descendants, rasterise, readSprites, serialise } = require('../art/render.js');
const { sprites } = require('./drawing.js');
const { centreOf, decompose, identity, multiply, parseTransform, translation, uniteBoxes } = require('./geometry.js');

const pictures = new Map(); // all inline pictures, by their SVG
const textAttribute = (element, name) => element.getAttribute(name) || '';
const round = value => String(Math.round(value * 1000) / 1000);
const withoutNamespaces = svg => svg.replace(/ xmlns(:\w+)?="[^"]*"/g, '');

const positionAttributes = { use: ['x', 'y'], rect: ['x', 'y'], circle: ['cx', 'cy'], ellipse: ['cx', 'cy'] };

// Removes the position and rotation of an element and returns them as a matrix, which its node will use instead. So
// equal shapes in different positions can share a picture.
function extractPosition(element) {
  const transform = decompose(parseTransform(textAttribute(element, 'transform')));
  if (!transform) return identity;
  const matrix = multiply(translation(...transform.position), parseTransform(`rotate(${transform.rotation})`));
  element.removeAttribute('transform');
  if (transform.scale.some(value => Math.abs(value - 1) > 1e-3))
    element.setAttribute('transform', `scale(${transform.scale.map(round).join(' ')})`);
  const attributes = (positionAttributes[element.tagName] || []).filter(name => element.hasAttribute(name));
  const mayNeedPosition = serialise(element).includes('url(#'); // for a gradient or clip path
  if (!attributes.length || mayNeedPosition) return matrix;
  const position = positionAttributes[element.tagName].map(
    (name, i) => Number(textAttribute(element, name)) * transform.scale[i],
  );
  for (const name of attributes) element.removeAttribute(name);
  return multiply(matrix, translation(...position));
}

// The gradients, filters and shapes of a drawing that `content` refers to, directly or indirectly: a map from id to
// SVG.
function findDefinitions(content, drawing, found = new Map()) {
  for (const [, id] of content.matchAll(/(?:url\(|href=")#([^")]+)/g)) {
    if (found.has(id) || !drawing.groups.has(id)) continue;
    found.set(id, withoutNamespaces(serialise(drawing.groups.get(id))));
    findDefinitions(found.get(id), drawing, found);
  }
  return found;
}

// Elements without an id are named after the first icon in them or, if there is none, the first sprite.
function labelFor(elements) {
  const references = elements
    .flatMap(element => [element, ...descendants(element)])
    .map(element => textAttribute(element, 'href'))
    .filter(Boolean);
  const reference =
    references.find(href => href.startsWith('noto:')) || references.find(href => href.includes('.svg#')) || '';
  return reference.replace(/.*[:#]/, '') || 'shape';
}

function addPicture({ content, definitions, label, sheet, keepsAnchor }) {
  const key = [...definitions.values(), content].join('\n');
  if (!pictures.has(key)) pictures.set(key, { content, definitions, label, keepsAnchor, sheets: new Set() });
  pictures.get(key).sheets.add(sheet.replaceAll('/', '-'));
  return pictures.get(key);
}

// Turns consecutive elements of a layout into a single piece (see read.js), which shows them as one picture.
function makePicturePiece(elements, drawing) {
  const id = elements.length === 1 ? textAttribute(elements[0], 'id') : '';
  const label = id || labelFor(elements);
  const sourceFile =
    elements.length === 1 &&
    textAttribute(elements[0], 'href').includes('.svg#') &&
    drawing.resolve(textAttribute(elements[0], 'href')).file;
  const copies = elements.map(element => element.cloneNode(true));
  for (const copy of copies) {
    copy.removeAttribute('id');
    for (const element of [copy, ...descendants(copy)]) {
      if (!textAttribute(element, 'href').includes('.svg#')) continue;
      const { file, id: group } = drawing.resolve(textAttribute(element, 'href'));
      element.setAttribute('href', `${file}#${group}`);
    }
  }
  const matrix = copies.length === 1 ? extractPosition(copies[0]) : identity;
  const content = copies.map(copy => withoutNamespaces(serialise(copy))).join('');
  // The picture of a group from another drawing goes to the sheet named after that drawing.
  const sheet = sourceFile ? path.relative(artFolder, sourceFile).replace('.svg', '') : drawing.name;
  const picture = addPicture({ content, definitions: findDefinitions(content, drawing), label, sheet });
  return { id: id || undefined, label, matrix, picture, components: {}, children: [] };
}

// Adds a picture of only the head of a figure, with the chin on the anchor: "inline/heads/student", or
// "inline/heads/chef-3" in outfit 3. tools/art/render.js draws the head where it finds the attribute data-head.
function addHeadPicture(look, face = '', outfit = '') {
  const attributes = Object.entries({ head: look, face, outfit }).filter(([, value]) => value);
  return addPicture({
    content: `<g ${attributes.map(([name, value]) => `data-${name}="${value}"`).join(' ')}/>`,
    definitions: new Map(),
    label: attributes.map(([, value]) => value).join('-'),
    sheet: 'heads',
    keepsAnchor: true,
  });
}

// Returns a picture as a group of a sheet. The ids in it get the name as a prefix, so that they stay unique.
function toGroup(picture, name, sheetFolder) {
  const definitions = [...picture.definitions.values()].join('');
  let content = (definitions && `<defs>${definitions}</defs>`) + picture.content;
  content = content.replace(/(id="|url\(#|href="#)([^")]+)/g, (match, start, id) =>
    picture.definitions.has(id) ? `${start}${name}-${id}` : match,
  );
  content = content.replace(/href="(\/[^"]*)#/g, (match, file) => `href="${path.relative(sheetFolder, file)}#`);
  const [x, y] = (picture.centre || [0, 0]).map(value => -value);
  return `<g id="${name}">${x || y ? `<g transform="translate(${x} ${y})">${content}</g>` : content}</g>`;
}

function writeSheet(file, groups) {
  fs.mkdirSync(path.dirname(file), { recursive: true });
  fs.writeFileSync(
    file,
    `<svg xmlns="http://www.w3.org/2000/svg" width="1280" height="720">\n${groups.join('\n')}\n</svg>\n`,
  );
}

// The box of the visible part of a sprite, relative to its anchor; null if nothing is visible. readSprites() provides
// `toSvg`, which draws a section of it. Looks `reach` units to each side. If the sprite is larger, looks farther at a
// lower resolution.
async function visibleBox(toSvg, reach = 160, scale = 1) {
  const image = rasterise(toSvg(-reach, -reach, 2 * reach, 2 * reach), scale);
  const { data, info } = await image.raw().toBuffer({ resolveWithObject: true });
  const { width, height, channels } = info;
  const maxInvisibleAlpha = 2;
  let [left, top, right, bottom] = [width, height, 0, 0];
  for (let y = 0, i = channels - 1; y < height; y++)
    for (let x = 0; x < width; x++, i += channels)
      if (data[i] > maxInvisibleAlpha) {
        left = Math.min(left, x);
        right = Math.max(right, x + 1);
        top = Math.min(top, y);
        bottom = y + 1;
      }
  const isComplete = right > left && left > 0 && top > 0 && right < width && bottom < height;
  const largeReach = 1600;
  if (!isComplete && reach < largeReach) return visibleBox(toSvg, largeReach, 1 / 4);
  if (right <= left) return null;
  return [left, top, right, bottom].map(value => value / scale - reach);
}

// Sets the `box` of all inline pictures and of the sprites that the layouts use, except those with a `slice`, whose
// size is in the drawing. The centre of an inline picture becomes its anchor, except for heads.
async function measurePictures(folder) {
  const inlinePictures = [...pictures.values()];
  const usedSprites = [...sprites.values()].filter(sprite => !sprite.slice);
  const file = path.join(folder, 'all.svg');
  const measured = [
    ...inlinePictures,
    ...usedSprites.map(sprite => ({ content: `<use href="${sprite.file}#${sprite.id}"/>`, definitions: new Map() })),
  ];
  const groups = measured.map((picture, i) => toGroup(picture, `p${i}`, folder));
  writeSheet(file, groups);
  const boxes = await mapConcurrent(readSprites(file), ({ toSvg }) => visibleBox(toSvg));
  fs.rmSync(file);
  const empty = [...inlinePictures, ...usedSprites].find((picture, i) => !boxes[i]);
  if (empty) throw new Error(`${empty.name || `${empty.sheet}, ${empty.label}`}: this picture is empty`);
  usedSprites.forEach((sprite, i) => {
    sprite.box = boxes[inlinePictures.length + i];
    if (!sprite.panel || Math.hypot(...centreOf(sprite.box)) > Math.hypot(...sprite.panel) / 4) return;
    // `panel` holds the sprite's data-size, usually the size of a panel. But this sprite is no panel, because its
    // anchor is in the middle instead of the corner. Its data-size is an area around the anchor.
    const [width, height] = sprite.panel;
    sprite.box = uniteBoxes([sprite.box, [-width / 2, -height / 2, width / 2, height / 2]]);
    sprite.panel = undefined;
  });
  inlinePictures.forEach((picture, i) => {
    picture.centre = picture.keepsAnchor ? [0, 0] : centreOf(boxes[i]).map(Math.round);
    picture.box = boxes[i].map((value, side) => value - picture.centre[side % 2]);
  });
}

// Names the inline pictures and writes their sheets. Pictures drawn in several layouts go to the sheet
// "shared", heads to the sheet "heads".
function writeInlineSheets(folder) {
  const sheets = new Map();
  for (const picture of pictures.values()) {
    const sheet = picture.sheets.size > 1 ? 'shared' : [...picture.sheets][0];
    if (!sheets.has(sheet)) sheets.set(sheet, new Map());
    const sheetPictures = sheets.get(sheet);
    let name = picture.label;
    for (let i = 2; sheetPictures.has(name); i++) name = `${picture.label}-${i}`;
    sheetPictures.set(name, picture);
    picture.name = `inline/${sheet}/${name}`;
  }
  fs.rmSync(folder, { recursive: true, force: true });
  for (const [sheet, sheetPictures] of sheets) {
    const groups = [...sheetPictures].map(([name, picture]) => toGroup(picture, name, folder));
    writeSheet(path.join(folder, `${sheet}.svg`), groups);
  }
}

module.exports = { makePicturePiece, addHeadPicture, measurePictures, writeInlineSheets };
