// Everything drawn directly in a layout (lines, colours, icons) becomes a picture of its own, in sheets like all others:
// "inline/LAYOUT/NAME". Identical drawings share one picture.
const fs = require('fs');
const path = require('path');
const { root, walk, text, paint, sprites: spritesOf } = require('../art/render.js');
const { together } = require('../art/measure.js');
const { sprites } = require('./drawing.js');
const { identity, move, times, matrixOf, asNode, union, centre } = require('./places.js');

const pictures = new Map();  // by their content
const get = (element, name) => element.getAttribute(name) || '';
const rounded = value => String(Math.round(value * 1000) / 1000);
const plain = node => text(node).replace(/ xmlns(:\w+)?="[^"]*"/g, '');

// Moves the position from the element to its node, so that equal shapes in different places count as identical.
const corners = { use: ['x', 'y'], rect: ['x', 'y'], circle: ['cx', 'cy'], ellipse: ['cx', 'cy'] };

function takePlace(element) {
  const place = asNode(matrixOf(get(element, 'transform')));
  if (!place) return identity;
  const turned = times(move(...place.at), matrixOf(`rotate(${place.rotation})`));
  element.removeAttribute('transform');
  if (place.scale.some(value => Math.abs(value - 1) > 1e-3)) element.setAttribute('transform', `scale(${place.scale.map(rounded).join(' ')})`);
  const attributes = (corners[element.tagName] || []).filter(name => element.hasAttribute(name));
  if (!attributes.length || text(element).includes('url(#')) return turned;
  const corner = corners[element.tagName].map((name, i) => Number(get(element, name)) * place.scale[i]);
  for (const name of attributes) element.removeAttribute(name);
  return times(turned, move(...corner));
}

// The gradients, filters and shapes that a drawing refers to, directly or indirectly.
function neededBy(content, drawing, found = new Map()) {
  for (const [, id] of content.matchAll(/(?:url\(|href=")#([^")]+)/g)) {
    if (found.has(id) || !drawing.groups.has(id)) continue;
    found.set(id, plain(drawing.groups.get(id)));
    neededBy(found.get(id), drawing, found);
  }
  return found;
}

function nameOf(run) {
  const hrefs = run.flatMap(element => [element, ...walk(element)]).map(element => get(element, 'href')).filter(Boolean);
  const icon = hrefs.find(one => one.startsWith('noto:')) || hrefs.find(one => one.includes('.svg#')) || '';
  return icon.replace(/.*[:#]/, '') || 'shape';
}

function keep(content, needs, called, sheet, anchored) {
  const key = [...needs.values(), content].join('\n');
  if (!pictures.has(key)) pictures.set(key, { content, needs, called, anchored, sheets: new Set() });
  pictures.get(key).sheets.add(sheet.replaceAll('/', '-'));
  return pictures.get(key);
}

// Makes one piece of a layout from consecutive elements.
function ownPiece(run, drawing) {
  const id = run.length === 1 ? get(run[0], 'id') : '', called = id || nameOf(run);
  const sourceFile = run.length === 1 && get(run[0], 'href').includes('.svg#') && drawing.resolve(get(run[0], 'href')).file;
  const copies = run.map(element => element.cloneNode(true));
  for (const copy of copies) {
    copy.removeAttribute('id');
    for (const node of [copy, ...walk(copy)]) {
      if (!get(node, 'href').includes('.svg#')) continue;
      const { file, id: group } = drawing.resolve(get(node, 'href'));
      node.setAttribute('href', `${file}#${group}`);
    }
  }
  const matrix = copies.length === 1 ? takePlace(copies[0]) : identity;
  const content = copies.map(plain).join('');
  const sheet = sourceFile ? path.relative(root, sourceFile).replace('.svg', '') : drawing.name;
  return { id: id || undefined, called, matrix, picture: keep(content, neededBy(content, drawing), called, sheet), words: {}, children: [] };
}

// Only the head, with the chin on the anchor: "inline/heads/student", "inline/heads/chef-cheer".
function headPicture(look, face = '', outfit = '') {
  const words = { head: look, face, outfit }, given = Object.keys(words).filter(name => words[name]);
  return keep(`<g ${given.map(name => `data-${name}="${words[name]}"`).join(' ')}/>`, new Map(), given.map(name => words[name]).join('-'), 'heads', true);
}

// Writes a picture as a group of a sheet. Its ids get the picture's name as a prefix, so that they stay unique.
function group(picture, name, folder) {
  const defs = [...picture.needs.values()].join('');
  let content = (defs && `<defs>${defs}</defs>`) + picture.content;
  for (const id of picture.needs.keys())
    for (const [start, end] of [['id="', '"'], ['url(#', ')'], ['href="#', '"']]) content = content.replaceAll(start + id + end, `${start}${name}-${id}${end}`);
  content = content.replace(/href="(\/[^"#]*)#/g, (all, file) => `href="${path.relative(folder, file)}#`);
  const [x, y] = (picture.middle || [0, 0]).map(value => -value);
  return `<g id="${name}">${x || y ? `<g transform="translate(${x} ${y})">${content}</g>` : content}</g>`;
}

function write(file, groups) {
  fs.mkdirSync(path.dirname(file), { recursive: true });
  fs.writeFileSync(file, `<svg xmlns="http://www.w3.org/2000/svg" width="1280" height="720">\n${groups.join('\n')}\n</svg>\n`);
}

// The visible area of a drawing around its anchor: [left, top, right, bottom], exact to one unit if the drawing is small.
async function visibleBox(draw, reach = 160, zoom = 1) {
  const { data, info: { width, height, channels } } = await paint(draw(-reach, -reach, 2 * reach, 2 * reach), zoom).raw().toBuffer({ resolveWithObject: true });
  let [left, top, right, bottom] = [width, height, 0, 0];
  for (let y = 0, i = channels - 1; y < height; y++)
    for (let x = 0; x < width; x++, i += channels)
      if (data[i] > 2) { left = Math.min(left, x); right = Math.max(right, x + 1); top = Math.min(top, y); bottom = y + 1; }
  const isWhole = right > left && left > 0 && top > 0 && right < width && bottom < height;
  if (!isWhole && reach < 1000) return visibleBox(draw, 1600, 1 / 4);
  if (right <= left) throw new Error('a picture of a layout is empty');
  return [left, top, right, bottom].map(value => value / zoom - reach);
}

// Measures the boxes of all pictures, including the sprites of the sheets, and centres the anchors of the layouts' own pictures.
async function measurePictures(folder) {
  const own = [...pictures.values()], others = [...sprites.values()].filter(sprite => !sprite.slice), file = path.join(folder, 'all.svg');
  const all = [...own, ...others.map(sprite => ({ content: `<use href="${sprite.file}#${sprite.id}"/>`, needs: new Map() }))];
  write(file, all.map((picture, i) => group(picture, `p${i}`, folder)));
  const boxes = await together(spritesOf(file), ({ draw }) => visibleBox(draw));
  fs.rmSync(file);
  others.forEach((sprite, i) => {
    sprite.box = boxes[own.length + i];
    if (!sprite.panel || Math.hypot(...centre(sprite.box)) > Math.hypot(...sprite.panel) / 4) return;
    const [width, height] = sprite.panel;  // the touch area around the anchor
    sprite.box = union([sprite.box, [-width / 2, -height / 2, width / 2, height / 2]]);
    sprite.panel = undefined;
  });
  own.forEach((picture, i) => {
    picture.middle = picture.anchored ? [0, 0] : centre(boxes[i]).map(Math.round);
    picture.box = boxes[i].map((value, side) => value - picture.middle[side % 2]);
  });
}

// Names the layouts' own pictures and writes their sheets.
function writeOwnPictures(folder) {
  const sheets = new Map();
  for (const picture of pictures.values()) {
    const sheet = picture.sheets.size > 1 ? 'shared' : [...picture.sheets][0];
    if (!sheets.has(sheet)) sheets.set(sheet, new Map());
    const names = sheets.get(sheet);
    let name = picture.called;
    for (let i = 2; names.has(name); ++i) name = `${picture.called}-${i}`;
    names.set(name, picture);
    picture.name = `inline/${sheet}/${name}`;
  }
  fs.rmSync(folder, { recursive: true, force: true });
  for (const [sheet, names] of sheets) write(path.join(folder, `${sheet}.svg`), [...names].map(([name, picture]) => group(picture, name, folder)));
}

module.exports = { ownPiece, headPicture, measurePictures, writeOwnPictures };
