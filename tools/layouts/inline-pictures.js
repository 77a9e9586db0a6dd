// Everything drawn directly in a layout (lines, shapes, icons) becomes a picture on a generated sheet:
// "inline/LAYOUT/NAME". Identical drawings share one picture.
const fs = require('fs');
const path = require('path');
const mapConcurrent = require('../art/map-concurrent.js');
const { artFolder, descendants, rasterise, readSprites, serialise } = require('../art/render.js');
const { sprites } = require('./drawing.js');
const { centreOf, decompose, identity, multiply, parseTransform, translation, uniteBoxes } = require('./geometry.js');

const pictures = new Map();  // by their content
const getText = (element, name) => element.getAttribute(name) || '';
const round = value => String(Math.round(value * 1000) / 1000);
const withoutNamespaces = svg => svg.replace(/ xmlns(:\w+)?="[^"]*"/g, '');

const positionAttributes = { use: ['x', 'y'], rect: ['x', 'y'], circle: ['cx', 'cy'], ellipse: ['cx', 'cy'] };

// Removes the position and rotation of an element and returns them as a matrix, for its node. So equal shapes in
// different places count as identical.
function extractPosition(element) {
  const transform = decompose(parseTransform(getText(element, 'transform')));
  if (!transform) return identity;
  const matrix = multiply(translation(...transform.position), parseTransform(`rotate(${transform.rotation})`));
  element.removeAttribute('transform');
  if (transform.scale.some(value => Math.abs(value - 1) > 1e-3)) element.setAttribute('transform', `scale(${transform.scale.map(round).join(' ')})`);
  const attributes = (positionAttributes[element.tagName] || []).filter(name => element.hasAttribute(name));
  if (!attributes.length || serialise(element).includes('url(#')) return matrix;
  const position = positionAttributes[element.tagName].map((name, i) => Number(getText(element, name)) * transform.scale[i]);
  for (const name of attributes) element.removeAttribute(name);
  return multiply(matrix, translation(...position));
}

// The gradients, filters and shapes that a drawing refers to, directly or indirectly: a map from id to SVG.
function findDefinitions(content, drawing, found = new Map()) {
  for (const [, id] of content.matchAll(/(?:url\(|href=")#([^")]+)/g)) {
    if (found.has(id) || !drawing.groups.has(id)) continue;
    found.set(id, withoutNamespaces(serialise(drawing.groups.get(id))));
    findDefinitions(found.get(id), drawing, found);
  }
  return found;
}

// Elements without an id are named after the first icon or sprite in them.
function labelFor(elements) {
  const references = elements.flatMap(element => [element, ...descendants(element)]).map(element => getText(element, 'href')).filter(Boolean);
  const reference = references.find(href => href.startsWith('noto:')) || references.find(href => href.includes('.svg#')) || '';
  return reference.replace(/.*[:#]/, '') || 'shape';
}

function addPicture({ content, definitions, label, sheet, keepsAnchor }) {
  const key = [...definitions.values(), content].join('\n');
  if (!pictures.has(key)) pictures.set(key, { content, definitions, label, keepsAnchor, sheets: new Set() });
  pictures.get(key).sheets.add(sheet.replaceAll('/', '-'));
  return pictures.get(key);
}

// Makes a single piece of a layout from consecutive elements.
function inlinePiece(elements, drawing) {
  const id = elements.length === 1 ? getText(elements[0], 'id') : '', label = id || labelFor(elements);
  const sourceFile = elements.length === 1 && getText(elements[0], 'href').includes('.svg#') && drawing.resolve(getText(elements[0], 'href')).file;
  const copies = elements.map(element => element.cloneNode(true));
  for (const copy of copies) {
    copy.removeAttribute('id');
    for (const element of [copy, ...descendants(copy)]) {
      if (!getText(element, 'href').includes('.svg#')) continue;
      const { file, id: group } = drawing.resolve(getText(element, 'href'));
      element.setAttribute('href', `${file}#${group}`);
    }
  }
  const matrix = copies.length === 1 ? extractPosition(copies[0]) : identity;
  const content = copies.map(copy => withoutNamespaces(serialise(copy))).join('');
  const sheet = sourceFile ? path.relative(artFolder, sourceFile).replace('.svg', '') : drawing.name;
  const picture = addPicture({ content, definitions: findDefinitions(content, drawing), label, sheet });
  return { id: id || undefined, label, matrix, picture, components: {}, children: [] };
}

// Only the head, with the chin on the anchor: "inline/heads/student", "inline/heads/chef-cheer".
function headPicture(look, face = '', outfit = '') {
  const attributes = Object.entries({ head: look, face, outfit }).filter(([, value]) => value);
  return addPicture({ content: `<g ${attributes.map(([name, value]) => `data-${name}="${value}"`).join(' ')}/>`, definitions: new Map(),
    label: attributes.map(([, value]) => value).join('-'), sheet: 'heads', keepsAnchor: true });
}

// Returns a picture as a group of a sheet. The ids in it get the name as a prefix, so that they stay unique.
function toGroup(picture, name, sheetFolder) {
  const definitions = [...picture.definitions.values()].join('');
  let content = (definitions && `<defs>${definitions}</defs>`) + picture.content;
  for (const id of picture.definitions.keys())
    for (const [start, end] of [['id="', '"'], ['url(#', ')'], ['href="#', '"']]) content = content.replaceAll(start + id + end, `${start}${name}-${id}${end}`);
  content = content.replace(/href="(\/[^"#]*)#/g, (match, file) => `href="${path.relative(sheetFolder, file)}#`);
  const [x, y] = (picture.centre || [0, 0]).map(value => -value);
  return `<g id="${name}">${x || y ? `<g transform="translate(${x} ${y})">${content}</g>` : content}</g>`;
}

function writeSheet(file, groups) {
  fs.mkdirSync(path.dirname(file), { recursive: true });
  fs.writeFileSync(file, `<svg xmlns="http://www.w3.org/2000/svg" width="1280" height="720">\n${groups.join('\n')}\n</svg>\n`);
}

// The visible area of a drawing around its anchor: [left, top, right, bottom], exact to one unit if the drawing is
// small. Looks `reach` units to each side, and farther if that cuts it off.
async function visibleBox(toSvg, reach = 160, scale = 1) {
  const { data, info: { width, height, channels } } = await rasterise(toSvg(-reach, -reach, 2 * reach, 2 * reach), scale).raw().toBuffer({ resolveWithObject: true });
  let [left, top, right, bottom] = [width, height, 0, 0];
  for (let y = 0, i = channels - 1; y < height; y++)
    for (let x = 0; x < width; x++, i += channels)
      if (data[i] > 2) { left = Math.min(left, x); right = Math.max(right, x + 1); top = Math.min(top, y); bottom = y + 1; }
  const isComplete = right > left && left > 0 && top > 0 && right < width && bottom < height;
  if (!isComplete && reach < 1000) return visibleBox(toSvg, 1600, 1 / 4);
  if (right <= left) throw new Error('a picture of a layout is empty');
  return [left, top, right, bottom].map(value => value / scale - reach);
}

// Measures the boxes of all pictures, including the sprites of the sheets, and centres the anchors of the inline
// ones.
async function measurePictures(folder) {
  const inlinePictures = [...pictures.values()], usedSprites = [...sprites.values()].filter(sprite => !sprite.slice), file = path.join(folder, 'all.svg');
  const measured = [...inlinePictures, ...usedSprites.map(sprite => ({ content: `<use href="${sprite.file}#${sprite.id}"/>`, definitions: new Map() }))];
  writeSheet(file, measured.map((picture, i) => toGroup(picture, `p${i}`, folder)));
  const boxes = await mapConcurrent(readSprites(file), ({ toSvg }) => visibleBox(toSvg));
  fs.rmSync(file);
  usedSprites.forEach((sprite, i) => {
    sprite.box = boxes[inlinePictures.length + i];
    if (!sprite.panel || Math.hypot(...centreOf(sprite.box)) > Math.hypot(...sprite.panel) / 4) return;
    const [width, height] = sprite.panel;  // the touch area around the anchor
    sprite.box = uniteBoxes([sprite.box, [-width / 2, -height / 2, width / 2, height / 2]]);
    sprite.panel = undefined;
  });
  inlinePictures.forEach((picture, i) => {
    picture.centre = picture.keepsAnchor ? [0, 0] : centreOf(boxes[i]).map(Math.round);
    picture.box = boxes[i].map((value, side) => value - picture.centre[side % 2]);
  });
}

// Names the inline pictures and writes their sheets. Pictures used by several layouts go to the sheet "shared".
function writeInlineSheets(folder) {
  const sheets = new Map();
  for (const picture of pictures.values()) {
    const sheet = picture.sheets.size > 1 ? 'shared' : [...picture.sheets][0];
    if (!sheets.has(sheet)) sheets.set(sheet, new Map());
    const sheetPictures = sheets.get(sheet);
    let name = picture.label;
    for (let i = 2; sheetPictures.has(name); ++i) name = `${picture.label}-${i}`;
    sheetPictures.set(name, picture);
    picture.name = `inline/${sheet}/${name}`;
  }
  fs.rmSync(folder, { recursive: true, force: true });
  for (const [sheet, sheetPictures] of sheets)
    writeSheet(path.join(folder, `${sheet}.svg`), [...sheetPictures].map(([name, picture]) => toGroup(picture, name, folder)));
}

module.exports = { inlinePiece, headPicture, measurePictures, writeInlineSheets };
