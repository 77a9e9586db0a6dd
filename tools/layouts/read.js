// Reads the drawing of a layout into pieces, the future nodes, still in SVG coordinates.
// A piece: { id, called, matrix, words (its components), children }, optionally with size, opacity, colour and off.
const path = require('path');
const { root, elements, walk, numbers } = require('../art/render.js');
const { identity, move, times, matrixOf } = require('./places.js');
const { sprite } = require('./drawing.js');
const { ownPiece, headPicture } = require('./own-pictures.js');

// The middle of Baloo 2's capitals above the baseline, as a fraction of the font size: they reach from -0.008 to 0.617.
// The game positions text by the middle of its capitals.
const capitalMiddle = 0.305;

// The clips that replace the still poses of the drawings.
const clips = { idle: 'idle', walk: 'walk', 'walk-pass': 'walk', 'walk-cross': 'walk', sit: 'sitting-idle', carry1: 'idle-1-hand', carry2: 'idle-2-hands' };
const clipOf = pose => clips[pose] || `idle-${pose}`;

const shapes = /^(path|rect|circle|ellipse|line|polygon|polyline)$/;
const notShown = /^(defs|linearGradient|radialGradient|filter|clipPath|mask|pattern|symbol)$/;
const interfaceKit = /(^|\/)(ui|parts|panel|bars)\.svg#/;
const holders = ['screens', 'hub', 'map1'];

const get = (element, name, otherwise = '') => element.getAttribute(name) || otherwise;
const href = element => get(element, 'href') || get(element, 'xlink:href');
const number = (element, name, otherwise = 0) => (element.hasAttribute(name) ? Number(element.getAttribute(name)) : otherwise);
const clean = words => Object.fromEntries(Object.entries(words).filter(([, value]) => value !== undefined && value !== ''));
const withAlpha = (colour, alpha) => {
  const long = colour.length === 4 ? colour.replace(/[0-9a-f]/gi, '$&$&') : colour;
  return alpha < 1 ? long + Math.round(alpha * 255).toString(16).padStart(2, '0') : long;
};

class Reader {
  constructor(drawing) { this.drawing = drawing; }

  pieces() { return this.inside(this.drawing.svg); }

  inside(parent) {
    const pieces = [];
    let run = [];
    const endRun = () => {
      if (run.some(element => !this.isIcon(element))) pieces.push(ownPiece(run, this.drawing));
      else pieces.push(...run.map(element => ownPiece([element], this.drawing)));
      run = [];
    };
    const all = elements(parent);
    all.forEach((element, i) => {
      if (this.isLeftOut(element, all[i + 1])) return;
      if (!element.hasAttribute('id') && this.isDrawn(element)) return void run.push(element);
      if (run.length) endRun();
      pieces.push(...this.piecesOf(element));
    });
    if (run.length) endRun();
    return pieces;
  }

  // Elements that only show the drawing in use, and shadows below figures, which bring their own.
  isLeftOut(element, next) {
    if (element.tagName === 'rect' && this.drawing.view[2] > 1280 && number(element, 'width') === this.drawing.view[2]) return true;
    return notShown.test(element.tagName) || /^(samples$|backdrop)/.test(get(element, 'id')) || element.tagName === 'image' ||
      (element.tagName === 'ellipse' && next && next.hasAttribute('data-figure'));
  }

  isSprite(element) {
    return element.tagName === 'use' && !element.hasAttribute('data-fill') && !element.hasAttribute('filter') && href(element).includes('.svg#') &&
      Boolean(sprite(this.drawing.resolve(href(element))));
  }
  isIcon(element) { return element.tagName === 'use'; }

  // Whether an element consists only of lines and colours that the game never changes, and so becomes one picture.
  isDrawn(element) {
    if (shapes.test(element.tagName)) return !this.isVeil(element);
    if (element.tagName === 'use') return !this.isSprite(element) && this.isStill(element);
    if (element.tagName !== 'g' || element.hasAttribute('data-figure') || element.hasAttribute('data-head')) return false;
    if (element.hasAttribute('clip-path') && !element.hasAttribute('id')) return true;
    const inner = [...walk(element)].filter(part => !notShown.test(part.tagName));
    return this.isStill(element) && (element.hasAttribute('filter') || (inner.some(part => part.tagName !== 'g' && !this.isSprite(part)) &&
      !inner.some(part => interfaceKit.test(href(part)))));
  }
  isStill(element) {
    if (element.tagName === 'use' && href(element).includes('.svg#')) {
      const { drawing, group } = this.drawing.follow(href(element));
      return new Reader(drawing).isStill(group);
    }
    return ![...walk(element)].some(part => part.tagName === 'text' || ['id', 'data-figure', 'data-head'].some(name => part.hasAttribute(name)));
  }
  isVeil(element) {
    const [, , width, height] = this.drawing.view;
    return get(element, 'id') === 'veil' || (element.tagName === 'rect' && get(element, 'fill').startsWith('#') && !element.hasAttribute('rx') &&
      number(element, 'width') === width && number(element, 'height') === height);
  }

  piecesOf(element) {
    const id = get(element, 'id') || undefined;
    const piece = { id, matrix: matrixOf(get(element, 'transform')), words: {}, children: [] };
    if (element.hasAttribute('opacity')) piece.opacity = number(element, 'opacity');
    if (get(element, 'display') === 'none') piece.off = true;
    if (this.isVeil(element)) return [this.veil(element, piece)];
    if (element.hasAttribute('data-figure')) return [this.figure(element, piece)];
    if (element.hasAttribute('data-head')) return [this.head(element, piece)];
    if (this.isDrawn(element)) return [ownPiece([element], this.drawing)];
    if (element.tagName === 'text' || (element.hasAttribute('data-text') && elements(element).every(line => line.tagName === 'text'))) return [this.text(element, piece)];
    if (element.tagName === 'use') return [this.isSprite(element) ? this.sprite(element, piece) : this.elsewhere(element, piece)];
    return this.group(element, piece);
  }

  veil(element, piece) {
    const { opacity = 1, ...rest } = piece;
    const [left, top, width, height] = this.drawing.view;
    return { ...rest, called: 'veil', matrix: move(left + width / 2, top + height / 2), box: [-width / 2, -height / 2, width / 2, height / 2], words: { Shade: { colour: withAlpha(get(element, 'fill'), opacity) } } };
  }

  figure(element, piece) {
    const held = get(element, 'data-hold').split(',').filter(Boolean).map(pair => pair.split(':'));
    const sheetOf = id => `${holders.find(folder => sprite({ file: path.join(root, folder, 'parts.svg'), id }))}/parts/${id}`;
    piece.called = get(element, 'data-figure');
    piece.box = [-60, -262, 60, 0];
    piece.words.Skeleton = clean({
      figure: piece.called, clip: clipOf(get(element, 'data-pose', 'idle')), mood: get(element, 'data-face'),
      held: held.length ? Object.fromEntries(held.map(([side, id]) => [side, sheetOf(id)])) : undefined,
      skin: number(element, 'data-outfit') ? `fashion-${get(element, 'data-outfit')}` : undefined,
    });
    return piece;
  }

  head(element, piece) {
    const [look, face, outfit] = ['data-head', 'data-face', 'data-outfit'].map(name => get(element, name));
    return { ...piece, called: `head-${look}`, picture: headPicture(look, face, outfit) };
  }

  sprite(element, piece) {
    const picture = sprite(this.drawing.resolve(href(element)));
    const [x, y] = [number(element, 'x'), number(element, 'y')];
    piece.called = picture.id;
    piece.picture = picture;
    piece.matrix = times(piece.matrix, move(x, y));
    if (picture.panel) piece.size = [number(element, 'width', picture.panel[0]), number(element, 'height', picture.panel[1])];
    return piece;
  }

  // A group of another layout, with everything in it.
  elsewhere(element, piece) {
    const { drawing, group } = this.drawing.follow(href(element));
    return { ...piece, called: get(group, 'id'), children: new Reader(drawing).inside(group) };
  }

  group(element, piece) {
    piece.children = this.inside(element);
    piece.placed = element.hasAttribute('transform');
    if (element.hasAttribute('data-size')) piece.size = numbers(get(element, 'data-size'));  // reserves room for what the game puts there
    const clip = /url\(#(.*)\)/.exec(get(element, 'clip-path'));
    if (clip) {
      const [window] = elements(this.drawing.groups.get(clip[1]));
      const [x, y, width, height] = ['x', 'y', 'width', 'height'].map(name => number(window, name));
      piece.window = [x, y, x + width, y + height];
    }
    const plain = !piece.id && !piece.placed && !clip && piece.opacity === undefined && !piece.off;
    return plain ? piece.children : [piece];
  }

  text(element, piece) {
    const lines = element.tagName === 'text' ? [element] : elements(element);
    const [first, last] = [lines[0], lines[lines.length - 1]];
    const size = number(first, 'font-size', 22), anchor = get(first, 'text-anchor', 'start');
    const textKey = get(element, 'data-text') || get(first, 'data-text');
    const texts = lines.map(line => line.textContent);
    const letters = texts.join(' ').replace(/[^A-Za-z]+/g, '');
    piece.matrix = [piece.matrix, element === first ? identity : matrixOf(get(first, 'transform')),
      move(number(first, 'x'), (number(first, 'y') + number(last, 'y')) / 2 - capitalMiddle * size)].reduce(times);
    piece.called = textKey || letters.length > 1 ? `text-${textKey || letters.slice(0, 16)}` : 'number';
    piece.colour = withAlpha(get(first, 'fill', '#000'), 1);
    piece.lines = texts;
    piece.words.Text = clean({
      textKey, text: texts.join(' '), fontSize: size, heavy: get(first, 'font-weight') === '700' ? false : undefined, outline: get(first, 'data-outline'),
      align: { start: 'Left', end: 'Right' }[anchor],
      lineHeight: lines.length > 1 ? Math.round((number(last, 'y') - number(first, 'y')) / (lines.length - 1) / size * 100) / 100 : undefined,
    });
    return piece;
  }
}

module.exports = { Reader, capitalMiddle, clipOf };
