// The drawings of content/art, each loaded only once. Some of them are sheets, whose groups are sprites.
const path = require('path');
const { artFolder, descendants, isSheet, parseNumbers, readDrawing } = require('../art/render.js');

class Drawing {
  constructor(file) {
    this.file = file;
    this.name = path.relative(artFolder, file).replace('.svg', '');
    this.svg = readDrawing(file);
    this.viewBox = parseNumbers(this.svg.getAttribute('viewBox'));
    const elementsWithId = [...descendants(this.svg)].filter(element => element.getAttribute('id'));
    this.groups = new Map(elementsWithId.map(element => [element.getAttribute('id'), element]));
  }
  static cache = new Map();
  static load(file) {
    if (!Drawing.cache.has(file)) Drawing.cache.set(file, new Drawing(file));
    return Drawing.cache.get(file);
  }

  // The file and group that "FILE.svg#group" refers to in this drawing.
  resolve(reference) {
    const [file, id] = reference.split('#');
    return { file: file ? path.resolve(path.dirname(this.file), file) : this.file, id };
  }
  // The group itself, and the drawing that contains it.
  findGroup(reference) {
    const { file, id } = this.resolve(reference);
    const drawing = Drawing.load(file);
    const group = drawing.groups.get(id);
    if (!group) throw new Error(`${this.name}.svg uses ${reference}, which does not exist`);
    return { drawing, group };
  }
}

const sprites = new Map(); // those found so far, by FILE#ID

// Returns {name, file, id, panel, slice, textFraction} if the group is a sprite, otherwise null. `panel` is the size
// of a panel or button, `slice` the borders that aren't stretched, `textFraction` the part of the width that text
// may use. If there is no `slice`, measurePictures() in inline-pictures.js adds a `box`: the area that the sprite
// covers.
function findSprite({ file, id }) {
  const key = `${file}#${id}`;
  if (sprites.has(key)) return sprites.get(key);
  const drawing = isSheet(file) && Drawing.load(file);
  const group = drawing && drawing.groups.get(id);
  if (!group || group.parentNode !== drawing.svg) return null;
  const [panel, slice] = ['data-size', 'data-slice'].map(name =>
    group.hasAttribute(name) ? parseNumbers(group.getAttribute(name)) : undefined,
  );
  sprites.set(key, {
    name: `${drawing.name}/${id}`,
    file,
    id,
    panel,
    slice,
    textFraction: Number(group.getAttribute('data-room') || 1),
  });
  return sprites.get(key);
}

module.exports = { Drawing, findSprite, sprites };
