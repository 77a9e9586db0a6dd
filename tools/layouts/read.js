// Reads the drawing of a layout into pieces, from which nodes.js makes the nodes. Coordinates are those of the SVG. A
// piece is { id, label, matrix, components, children }, optionally with picture, lines (of text), size, box,
// clipBox, opacity, colour, isHidden and hasTransform. The label says what the piece shows; a piece without an id is
// named after it.
const path = require('path');
const { artFolder, childElements, descendants, parseNumbers } = require('../art/render.js');
const { identity, multiply, parseTransform, translation } = require('./geometry.js');
const { findSprite } = require('./drawing.js');
const { makePicturePiece, addHeadPicture } = require('./inline-pictures.js');

// How far the middle of the capitals is above the baseline in the font Baloo 2, as a fraction of the font size. The
// game centres texts at this height, too (src/platform/text/Fonts.h).
const halfCapHeight = 0.305;

// The animation clips that replace the static poses of the drawings.
const clipsByPose = {
  idle: 'idle',
  walk: 'walk',
  'walk-pass': 'walk',
  sit: 'sitting-idle',
  carry1: 'idle-1-hand',
  carry2: 'idle-2-hands',
};
const clipForPose = pose => clipsByPose[pose] || `idle-${pose}`;

const screenWidth = 1280;
const shapes = /^(path|rect|circle|ellipse|line|polygon|polyline)$/;
const definitions = /^(defs|linearGradient|radialGradient|filter|clipPath|mask|pattern|symbol)$/;
const interfaceSpriteReference = /(^|\/)(ui|parts|panel|bars)\.svg#/;
const foldersOfHeldObjects = ['screens', 'hub', 'map1'];

const textAttribute = (element, name, defaultValue = '') => element.getAttribute(name) || defaultValue;
const numberAttribute = (element, name, defaultValue = 0) =>
  element.hasAttribute(name) ? Number(element.getAttribute(name)) : defaultValue;
const getHref = element => textAttribute(element, 'href') || textAttribute(element, 'xlink:href');
const withoutEmptyFields = component =>
  Object.fromEntries(Object.entries(component).filter(([, value]) => value !== undefined && value !== ''));
const withAlpha = (colour, alpha) => {
  const sixDigits = colour.length === 4 ? colour.replace(/[0-9a-f]/gi, '$&$&') : colour;
  const alphaDigits = Math.round(alpha * 255).toString(16);
  return alpha < 1 ? sixDigits + alphaDigits.padStart(2, '0') : sixDigits;
};

class LayoutReader {
  constructor(drawing) {
    this.drawing = drawing;
  }

  readPieces() {
    return this.readChildren(this.drawing.svg);
  }

  readChildren(parent) {
    const pieces = [];
    // Consecutive drawn elements become one picture. But if all of them are icons (<use>), each becomes its own.
    let drawnElements = [];
    const addPictures = () => {
      if (drawnElements.some(element => element.tagName !== 'use'))
        pieces.push(makePicturePiece(drawnElements, this.drawing));
      else pieces.push(...drawnElements.map(element => makePicturePiece([element], this.drawing)));
      drawnElements = [];
    };
    const elements = childElements(parent);
    elements.forEach((element, i) => {
      if (this.isOmitted(element, elements[i + 1])) return;
      if (!element.hasAttribute('id') && this.becomesPicture(element)) return void drawnElements.push(element);
      if (drawnElements.length) addPictures();
      pieces.push(...this.readElement(element));
    });
    if (drawnElements.length) addPictures();
    return pieces;
  }

  // Whether an element isn't part of the layout: definitions, backdrops, sample content, and shadows below figures,
  // because the game's figures have their own.
  isOmitted(element, nextElement) {
    const isWideBackdrop =
      element.tagName === 'rect' &&
      this.drawing.viewBox[2] > screenWidth &&
      numberAttribute(element, 'width') === this.drawing.viewBox[2];
    return (
      isWideBackdrop ||
      definitions.test(element.tagName) ||
      /^(samples$|backdrop)/.test(textAttribute(element, 'id')) ||
      element.tagName === 'image' ||
      (element.tagName === 'ellipse' && nextElement && nextElement.hasAttribute('data-figure'))
    );
  }

  isSprite(element) {
    return (
      element.tagName === 'use' &&
      !element.hasAttribute('data-fill') &&
      !element.hasAttribute('filter') &&
      getHref(element).includes('.svg#') &&
      Boolean(findSprite(this.drawing.resolve(getHref(element))))
    );
  }

  // Whether an element becomes a picture or a part of one: a shape, an icon, or a group of them that the game never
  // changes.
  becomesPicture(element) {
    if (shapes.test(element.tagName)) return !this.isVeil(element);
    if (element.tagName === 'use') return !this.isSprite(element) && this.isStatic(element);
    if (element.tagName !== 'g' || element.hasAttribute('data-figure') || element.hasAttribute('data-head'))
      return false;
    if (element.hasAttribute('clip-path') && !element.hasAttribute('id')) return true;
    // A group without a filter stays a group if it contains only sprites, or any sprite of the interface sheets.
    const content = [...descendants(element)].filter(({ tagName }) => !definitions.test(tagName));
    return (
      this.isStatic(element) &&
      (element.hasAttribute('filter') ||
        (content.some(child => child.tagName !== 'g' && !this.isSprite(child)) &&
          !content.some(child => interfaceSpriteReference.test(getHref(child)))))
    );
  }
  // Whether an element contains no text, figure or head, and nothing with an id.
  isStatic(element) {
    if (element.tagName === 'use' && getHref(element).includes('.svg#')) {
      const { drawing, group } = this.drawing.findGroup(getHref(element));
      return new LayoutReader(drawing).isStatic(group);
    }
    return ![...descendants(element)].some(
      child => child.tagName === 'text' || ['id', 'data-figure', 'data-head'].some(name => child.hasAttribute(name)),
    );
  }
  // A veil dims everything behind it: a flat rectangle that covers the whole screen.
  isVeil(element) {
    const [, , width, height] = this.drawing.viewBox;
    return (
      textAttribute(element, 'id') === 'veil' ||
      (element.tagName === 'rect' &&
        textAttribute(element, 'fill').startsWith('#') &&
        !element.hasAttribute('rx') &&
        numberAttribute(element, 'width') === width &&
        numberAttribute(element, 'height') === height)
    );
  }

  // Returns one piece, or the children of a group that has no effect of its own.
  readElement(element) {
    const id = textAttribute(element, 'id') || undefined;
    const piece = { id, matrix: parseTransform(textAttribute(element, 'transform')), components: {}, children: [] };
    if (element.hasAttribute('opacity')) piece.opacity = numberAttribute(element, 'opacity');
    if (textAttribute(element, 'display') === 'none') piece.isHidden = true;
    if (this.isVeil(element)) return [this.readVeil(element, piece)];
    if (element.hasAttribute('data-figure')) return [this.readFigure(element, piece)];
    if (element.hasAttribute('data-head')) return [this.readHead(element, piece)];
    if (this.becomesPicture(element)) return [makePicturePiece([element], this.drawing)];
    const isText =
      element.tagName === 'text' ||
      (element.hasAttribute('data-text') && childElements(element).every(line => line.tagName === 'text'));
    if (isText) return [this.readText(element, piece)];
    if (element.tagName === 'use')
      return [this.isSprite(element) ? this.readSprite(element, piece) : this.readGroupOfOtherLayout(element, piece)];
    return this.readGroup(element, piece);
  }

  readVeil(element, piece) {
    const { opacity = 1, ...rest } = piece;
    const [left, top, width, height] = this.drawing.viewBox;
    return {
      ...rest,
      label: 'veil',
      matrix: translation(left + width / 2, top + height / 2),
      box: [-width / 2, -height / 2, width / 2, height / 2],
      components: { Shade: { colour: withAlpha(textAttribute(element, 'fill'), opacity) } },
    };
  }

  readFigure(element, piece) {
    const held = textAttribute(element, 'data-hold')
      .split(',')
      .filter(Boolean)
      .map(pair => pair.split(':'));
    const heldPicture = id => {
      const hasPicture = folder => findSprite({ file: path.join(artFolder, folder, 'parts.svg'), id });
      return `${foldersOfHeldObjects.find(hasPicture)}/parts/${id}`;
    };
    piece.label = textAttribute(element, 'data-figure');
    piece.box = [-60, -262, 60, 0]; // about the size of a standing figure
    piece.components.Skeleton = withoutEmptyFields({
      figure: piece.label,
      clip: clipForPose(textAttribute(element, 'data-pose', 'idle')),
      mood: textAttribute(element, 'data-face'),
      held: held.length ? Object.fromEntries(held.map(([side, id]) => [side, heldPicture(id)])) : undefined,
      skin: numberAttribute(element, 'data-outfit') ? `fashion-${textAttribute(element, 'data-outfit')}` : undefined,
    });
    return piece;
  }

  readHead(element, piece) {
    const [look, face, outfit] = ['data-head', 'data-face', 'data-outfit'].map(name => textAttribute(element, name));
    return { ...piece, label: `head-${look}`, picture: addHeadPicture(look, face, outfit) };
  }

  readSprite(element, piece) {
    const picture = findSprite(this.drawing.resolve(getHref(element)));
    piece.label = picture.id;
    piece.picture = picture;
    piece.matrix = multiply(piece.matrix, translation(numberAttribute(element, 'x'), numberAttribute(element, 'y')));
    const defaultSize = picture.panel; // data-size of the sprite, if it has one
    if (defaultSize)
      piece.size = [
        numberAttribute(element, 'width', defaultSize[0]),
        numberAttribute(element, 'height', defaultSize[1]),
      ];
    return piece;
  }

  // Reads a <use> that refers to a group of another layout, as if everything in that group were drawn here.
  readGroupOfOtherLayout(element, piece) {
    const { drawing, group } = this.drawing.findGroup(getHref(element));
    return { ...piece, label: textAttribute(group, 'id'), children: new LayoutReader(drawing).readChildren(group) };
  }

  readGroup(element, piece) {
    piece.children = this.readChildren(element);
    piece.hasTransform = element.hasAttribute('transform');
    // data-size reserves space for what the game puts there.
    if (element.hasAttribute('data-size')) piece.size = parseNumbers(textAttribute(element, 'data-size'));
    const clipPath = /url\(#(.*)\)/.exec(textAttribute(element, 'clip-path'));
    if (clipPath) {
      const [rect] = childElements(this.drawing.groups.get(clipPath[1]));
      const [x, y, width, height] = ['x', 'y', 'width', 'height'].map(name => numberAttribute(rect, name));
      piece.clipBox = [x, y, x + width, y + height];
    }
    const hasNoEffect = !piece.id && !piece.hasTransform && !clipPath && piece.opacity === undefined && !piece.isHidden;
    return hasNoEffect ? piece.children : [piece];
  }

  // Texts are extra bold (font weight 800) unless `heavy` is false.
  readText(element, piece) {
    const lines = element.tagName === 'text' ? [element] : childElements(element);
    const [first, last] = [lines[0], lines[lines.length - 1]];
    const fontSize = numberAttribute(first, 'font-size', 22);
    const anchor = textAttribute(first, 'text-anchor', 'start');
    const textKey = textAttribute(element, 'data-text') || textAttribute(first, 'data-text');
    piece.lines = lines.map(line => line.textContent);
    const letters = piece.lines.join(' ').replace(/[^A-Za-z]+/g, '');
    const [firstY, lastY] = [first, last].map(line => numberAttribute(line, 'y'));
    const lineHeight = (lastY - firstY) / (lines.length - 1) / fontSize;
    piece.matrix = [
      piece.matrix,
      element === first ? identity : parseTransform(textAttribute(first, 'transform')),
      translation(numberAttribute(first, 'x'), (firstY + lastY) / 2 - halfCapHeight * fontSize),
    ].reduce(multiply);
    piece.label = textKey || letters.length > 1 ? `text-${textKey || letters.slice(0, 16)}` : 'number';
    piece.colour = withAlpha(textAttribute(first, 'fill', '#000'), 1);
    piece.components.Text = withoutEmptyFields({
      textKey,
      text: piece.lines.join(' '),
      fontSize,
      heavy: textAttribute(first, 'font-weight') === '700' ? false : undefined,
      outline: textAttribute(first, 'data-outline'),
      align: { start: 'Left', end: 'Right' }[anchor],
      lineHeight: lines.length > 1 ? Math.round(lineHeight * 100) / 100 : undefined,
    });
    return piece;
  }
}

module.exports = { LayoutReader, halfCapHeight, clipForPose };
