// Reads the drawing of a layout into pieces, from which write.js makes the nodes. Coordinates are those of the SVG. A
// piece: { id, label (what it shows, for its name), matrix, components, children }, optionally with picture, lines
// (of text), size, clipBox, opacity, colour, isHidden and hasTransform.
const path = require('path');
const { artFolder, childElements, descendants, parseNumbers } = require('../art/render.js');
const { identity, multiply, parseTransform, translation } = require('./geometry.js');
const { findSprite } = require('./drawing.js');
const { inlinePiece, headPicture } = require('./inline-pictures.js');

// Half the height of Baloo 2's capitals, as a fraction of the font size: they reach from -0.008 to 0.617 above the
// baseline. The game positions text by the middle of its capitals.
const halfCapHeight = 0.305;

// The clips that replace the static poses of the drawings.
const clipOfPose = { idle: 'idle', walk: 'walk', 'walk-pass': 'walk', 'walk-cross': 'walk', sit: 'sitting-idle', carry1: 'idle-1-hand', carry2: 'idle-2-hands' };
const clipFor = pose => clipOfPose[pose] || `idle-${pose}`;

const shapes = /^(path|rect|circle|ellipse|line|polygon|polyline)$/;
const definitions = /^(defs|linearGradient|radialGradient|filter|clipPath|mask|pattern|symbol)$/;
const interfaceSprite = /(^|\/)(ui|parts|panel|bars)\.svg#/;
const foldersOfHeldObjects = ['screens', 'hub', 'map1'];

const getText = (element, name, defaultValue = '') => element.getAttribute(name) || defaultValue;
const getNumber = (element, name, defaultValue = 0) => (element.hasAttribute(name) ? Number(element.getAttribute(name)) : defaultValue);
const getHref = element => getText(element, 'href') || getText(element, 'xlink:href');
const withoutEmptyFields = component => Object.fromEntries(Object.entries(component).filter(([, value]) => value !== undefined && value !== ''));
const withAlpha = (colour, alpha) => {
  const sixDigits = colour.length === 4 ? colour.replace(/[0-9a-f]/gi, '$&$&') : colour;
  return alpha < 1 ? sixDigits + Math.round(alpha * 255).toString(16).padStart(2, '0') : sixDigits;
};

class LayoutReader {
  constructor(drawing) { this.drawing = drawing; }

  readPieces() { return this.piecesIn(this.drawing.svg); }

  piecesIn(parent) {
    const pieces = [];
    let run = [];  // consecutive elements that become one picture; icons and other <use> elements on their own become one each
    const endRun = () => {
      if (run.some(element => element.tagName !== 'use')) pieces.push(inlinePiece(run, this.drawing));
      else pieces.push(...run.map(element => inlinePiece([element], this.drawing)));
      run = [];
    };
    const elements = childElements(parent);
    elements.forEach((element, i) => {
      if (this.isOmitted(element, elements[i + 1])) return;
      if (!element.hasAttribute('id') && this.becomesPicture(element)) return void run.push(element);
      if (run.length) endRun();
      pieces.push(...this.piecesOf(element));
    });
    if (run.length) endRun();
    return pieces;
  }

  // Whether an element only shows the drawing in use, or is a shadow below a figure: figures have their own.
  isOmitted(element, next) {
    const isWideBackdrop = element.tagName === 'rect' && this.drawing.viewBox[2] > 1280 && getNumber(element, 'width') === this.drawing.viewBox[2];
    return isWideBackdrop || definitions.test(element.tagName) || /^(samples$|backdrop)/.test(getText(element, 'id')) || element.tagName === 'image' ||
      (element.tagName === 'ellipse' && next && next.hasAttribute('data-figure'));
  }

  isSprite(element) {
    return element.tagName === 'use' && !element.hasAttribute('data-fill') && !element.hasAttribute('filter') && getHref(element).includes('.svg#') &&
      Boolean(findSprite(this.drawing.resolve(getHref(element))));
  }

  // Whether an element contains only shapes and icons that the game never changes, and so becomes a single picture.
  becomesPicture(element) {
    if (shapes.test(element.tagName)) return !this.isVeil(element);
    if (element.tagName === 'use') return !this.isSprite(element) && this.isStatic(element);
    if (element.tagName !== 'g' || element.hasAttribute('data-figure') || element.hasAttribute('data-head')) return false;
    if (element.hasAttribute('clip-path') && !element.hasAttribute('id')) return true;
    const content = [...descendants(element)].filter(({ tagName }) => !definitions.test(tagName));
    return this.isStatic(element) && (element.hasAttribute('filter') || (content.some(child => child.tagName !== 'g' && !this.isSprite(child)) &&
      !content.some(child => interfaceSprite.test(getHref(child)))));
  }
  isStatic(element) {
    if (element.tagName === 'use' && getHref(element).includes('.svg#')) {
      const { drawing, group } = this.drawing.findGroup(getHref(element));
      return new LayoutReader(drawing).isStatic(group);
    }
    return ![...descendants(element)].some(child => child.tagName === 'text' || ['id', 'data-figure', 'data-head'].some(name => child.hasAttribute(name)));
  }
  // A veil is a flat rectangle that covers the whole screen.
  isVeil(element) {
    const [, , width, height] = this.drawing.viewBox;
    return getText(element, 'id') === 'veil' || (element.tagName === 'rect' && getText(element, 'fill').startsWith('#') && !element.hasAttribute('rx') &&
      getNumber(element, 'width') === width && getNumber(element, 'height') === height);
  }

  piecesOf(element) {
    const id = getText(element, 'id') || undefined;
    const piece = { id, matrix: parseTransform(getText(element, 'transform')), components: {}, children: [] };
    if (element.hasAttribute('opacity')) piece.opacity = getNumber(element, 'opacity');
    if (getText(element, 'display') === 'none') piece.isHidden = true;
    if (this.isVeil(element)) return [this.readVeil(element, piece)];
    if (element.hasAttribute('data-figure')) return [this.readFigure(element, piece)];
    if (element.hasAttribute('data-head')) return [this.readHead(element, piece)];
    if (this.becomesPicture(element)) return [inlinePiece([element], this.drawing)];
    const isText = element.tagName === 'text' || (element.hasAttribute('data-text') && childElements(element).every(line => line.tagName === 'text'));
    if (isText) return [this.readText(element, piece)];
    if (element.tagName === 'use') return [this.isSprite(element) ? this.readSprite(element, piece) : this.readGroupOfOtherLayout(element, piece)];
    return this.readGroup(element, piece);
  }

  readVeil(element, piece) {
    const { opacity = 1, ...rest } = piece;
    const [left, top, width, height] = this.drawing.viewBox;
    return { ...rest, label: 'veil', matrix: translation(left + width / 2, top + height / 2), box: [-width / 2, -height / 2, width / 2, height / 2],
      components: { Shade: { colour: withAlpha(getText(element, 'fill'), opacity) } } };
  }

  readFigure(element, piece) {
    const held = getText(element, 'data-hold').split(',').filter(Boolean).map(pair => pair.split(':'));
    const heldPicture = id => `${foldersOfHeldObjects.find(folder => findSprite({ file: path.join(artFolder, folder, 'parts.svg'), id }))}/parts/${id}`;
    piece.label = getText(element, 'data-figure');
    piece.box = [-60, -262, 60, 0];
    piece.components.Skeleton = withoutEmptyFields({
      figure: piece.label, clip: clipFor(getText(element, 'data-pose', 'idle')), mood: getText(element, 'data-face'),
      held: held.length ? Object.fromEntries(held.map(([side, id]) => [side, heldPicture(id)])) : undefined,
      skin: getNumber(element, 'data-outfit') ? `fashion-${getText(element, 'data-outfit')}` : undefined,
    });
    return piece;
  }

  readHead(element, piece) {
    const [look, face, outfit] = ['data-head', 'data-face', 'data-outfit'].map(name => getText(element, name));
    return { ...piece, label: `head-${look}`, picture: headPicture(look, face, outfit) };
  }

  readSprite(element, piece) {
    const picture = findSprite(this.drawing.resolve(getHref(element)));
    piece.label = picture.id;
    piece.picture = picture;
    piece.matrix = multiply(piece.matrix, translation(getNumber(element, 'x'), getNumber(element, 'y')));
    if (picture.panel) piece.size = [getNumber(element, 'width', picture.panel[0]), getNumber(element, 'height', picture.panel[1])];
    return piece;
  }

  // A <use> that refers to a group of another layout: includes everything in it.
  readGroupOfOtherLayout(element, piece) {
    const { drawing, group } = this.drawing.findGroup(getHref(element));
    return { ...piece, label: getText(group, 'id'), children: new LayoutReader(drawing).piecesIn(group) };
  }

  readGroup(element, piece) {
    piece.children = this.piecesIn(element);
    piece.hasTransform = element.hasAttribute('transform');
    if (element.hasAttribute('data-size')) piece.size = parseNumbers(getText(element, 'data-size'));  // reserves space for what the game puts there
    const clipPath = /url\(#(.*)\)/.exec(getText(element, 'clip-path'));
    if (clipPath) {
      const [rect] = childElements(this.drawing.groups.get(clipPath[1]));
      const [x, y, width, height] = ['x', 'y', 'width', 'height'].map(name => getNumber(rect, name));
      piece.clipBox = [x, y, x + width, y + height];
    }
    const hasNoEffect = !piece.id && !piece.hasTransform && !clipPath && piece.opacity === undefined && !piece.isHidden;
    return hasNoEffect ? piece.children : [piece];
  }

  readText(element, piece) {
    const lines = element.tagName === 'text' ? [element] : childElements(element);
    const [first, last] = [lines[0], lines[lines.length - 1]];
    const fontSize = getNumber(first, 'font-size', 22), anchor = getText(first, 'text-anchor', 'start');
    const textKey = getText(element, 'data-text') || getText(first, 'data-text');
    piece.lines = lines.map(line => line.textContent);
    const letters = piece.lines.join(' ').replace(/[^A-Za-z]+/g, '');
    piece.matrix = [piece.matrix, element === first ? identity : parseTransform(getText(first, 'transform')),
      translation(getNumber(first, 'x'), (getNumber(first, 'y') + getNumber(last, 'y')) / 2 - halfCapHeight * fontSize)].reduce(multiply);
    piece.label = textKey || letters.length > 1 ? `text-${textKey || letters.slice(0, 16)}` : 'number';
    piece.colour = withAlpha(getText(first, 'fill', '#000'), 1);
    piece.components.Text = withoutEmptyFields({
      textKey, text: piece.lines.join(' '), fontSize, heavy: getText(first, 'font-weight') === '700' ? false : undefined, outline: getText(first, 'data-outline'),
      align: { start: 'Left', end: 'Right' }[anchor],
      lineHeight: lines.length > 1 ? Math.round((getNumber(last, 'y') - getNumber(first, 'y')) / (lines.length - 1) / fontSize * 100) / 100 : undefined,
    });
    return piece;
  }
}

module.exports = { LayoutReader, halfCapHeight, clipFor };
