// Determines how much space each text of a layout may take up. Translations can be longer than the text in the
// drawing, and should shrink only if they have to. Texts without `align` are centred. read.js says what a piece is.
const { measureLines, widthOf } = require('./text-widths.js');
const { centreOf, containsPoint, identity, multiply, transformBox, uniteBoxes } = require('./geometry.js');

const minFontScale = 0.6; // texts may shrink to this fraction of their font size

const textWidth = ({ lines, components: { Text } }) => Math.max(...lines.map(line => widthOf(Text, line)));
function textHeight({ lines, components: { Text } }) {
  const { fontSize, lineHeight = 1.15 } = Text;
  return Math.round(fontSize * lineHeight * lines.length);
}

// Each line together with the first word of the next one. If one of these fits into the width of a text, the text
// breaks into other lines than in the drawing.
const overlongLines = lines => lines.slice(1).map((line, i) => `${lines[i]} ${line.split(' ')[0]}`);
const measureTexts = pieces =>
  measureLines(
    pieces
      .filter(piece => piece.lines)
      .flatMap(piece => [...piece.lines, ...overlongLines(piece.lines)].map(line => [piece.components.Text, line])),
  );

// Returns the available width, unless the text would then break into other lines than in the drawing. In that case,
// returns a smaller width that keeps the lines, if there is one.
function widthForSameBreaks({ lines, components: { Text } }, availableWidth) {
  const minWidth = textWidth({ lines, components: { Text } });
  const maxWidth = Math.min(availableWidth, ...overlongLines(lines).map(line => widthOf(Text, line)));
  return maxWidth < availableWidth && maxWidth > minWidth ? minWidth + (maxWidth - minWidth) * 0.8 : availableWidth;
}

// Light effects behind a text don't count as its background.
const isLightEffect = ({ label }) => /^(halo|rays|sparkle)/.test(label);

// Sets the `textArea` of all texts, [width, height]. A text may grow to the width of its background, or until it
// reaches a neighbour. It may also grow in height, but only on a panel, tile or speech bubble.
function setTextAreas(pieces, canvasBox) {
  const drawn = [...drawnPieces(pieces, identity)];
  const widthOfBox = ([left, , right]) => right - left;
  for (const { piece, canvasMatrix, box, hiddenGroup } of drawn) {
    if (!piece.lines) continue;
    const [x, y] = canvasMatrix.slice(4);
    const scale = Math.hypot(canvasMatrix[0], canvasMatrix[1]);
    const isBehind = other =>
      !other.piece.lines &&
      !isLightEffect(other.piece) &&
      (!other.hiddenGroup || other.hiddenGroup === hiddenGroup) &&
      containsPoint(other.box, centreOf(box)) &&
      widthOfBox(other.box) > widthOfBox(box) * 0.9;
    const background = drawn
      .filter(isBehind)
      .reduce((narrowest, other) => (widthOfBox(other.box) < widthOfBox(narrowest.box) ? other : narrowest), {
        box: canvasBox,
      });
    // The part of the background's width that text may use.
    const { textFraction = 1 } = (background.piece && background.piece.picture) || {};
    const margin =
      Math.min(30, 4 + widthOfBox(background.box) / 20) + (widthOfBox(background.box) * (1 - textFraction)) / 2;
    const innerBox = background.box.map((value, i) => (i < 2 ? value + margin : value - margin));
    const isNeighbour = other =>
      other.piece !== piece &&
      other.hiddenGroup === hiddenGroup &&
      !containsPoint(other.box, [x, y]) &&
      containsPoint(background.box, centreOf(other.box));
    // Only pieces in front of the background can be neighbours. If the background is the canvas, indexOf()
    // returns -1, and slice() keeps all pieces.
    const neighbourBoxes = drawn
      .slice(drawn.indexOf(background) + 1)
      .filter(isNeighbour)
      .map(other => other.box);

    // Neighbours on the same line limit the width.
    let [left, , right] = uniteBoxes([box, innerBox]);
    const quarterHeight = (box[3] - box[1]) / 4;
    for (const [otherLeft, otherTop, otherRight, otherBottom] of neighbourBoxes) {
      if (otherTop > box[3] - quarterHeight || otherBottom < box[1] + quarterHeight) continue;
      if (otherRight <= box[0] + 4) left = Math.max(left, Math.min(box[0], otherRight + 6));
      else if (otherLeft >= box[2] - 4) right = Math.min(right, Math.max(box[2], otherLeft - 6));
    }
    const { Text } = piece.components;
    const availableWidth = { Left: right - x, Right: x - left }[Text.align] || 2 * Math.min(x - left, right - x);
    piece.textArea = [Math.round(Math.max(availableWidth / scale, textWidth(piece) + 2)), textHeight(piece)];
    const preferredWidth = Math.round(widthForSameBreaks(piece, piece.textArea[0]));
    if (preferredWidth < piece.textArea[0]) Object.assign(Text, { width: preferredWidth, lines: piece.lines.length });
    Text.smallest = Math.round(Text.fontSize * minFontScale);

    // Neighbours above and below limit the height.
    if (!background.piece || !/panel|inset|^tile|^speech|bubble/.test(background.piece.label)) continue;
    const [textLeft, textRight] = { Left: [x, x + availableWidth], Right: [x - availableWidth, x] }[Text.align] || [
      x - availableWidth / 2,
      x + availableWidth / 2,
    ];
    let halfHeight = Math.min(y - innerBox[1], innerBox[3] - y);
    for (const [otherLeft, otherTop, otherRight, otherBottom] of neighbourBoxes)
      if (otherLeft < textRight && otherRight > textLeft)
        halfHeight = Math.min(halfHeight, otherBottom < y ? y - otherBottom : otherTop - y);
    piece.textArea[1] = Math.max(piece.textArea[1], Math.floor((2 * halfHeight) / scale));
  }
}

// Makes the icon and the text of a button stay centred as a pair. The text may use the width that the icon leaves.
function pairIconsWithTexts(pieces) {
  for (const button of pieces) {
    const [icon, text, extra] = button.children;
    if (!button.size || !/^button/.test(button.label)) continue;
    if (extra || !text || !text.lines || text.components.Text.align || !icon.picture || icon.size) continue;
    const [iconLeft, , iconRight] = transformBox(icon.matrix, icon.box);
    const gap = Math.round(transformBox(text.matrix, text.box)[0] - iconRight);
    if (gap < 0) continue;
    text.components.IconTextLayout = { gap };
    text.textArea[0] = Math.round(Math.max(text.textArea[0], button.size[0] * 0.9 - 8 - (iconRight - iconLeft) - gap));
  }
}

// All pictures and texts, each with its box on the canvas. If one is inside a hidden piece, `hiddenGroup` is that
// piece. The game shows hidden pieces at other times than the rest, so texts needn't leave room for other groups.
function* drawnPieces(pieces, parentMatrix, parentHiddenGroup) {
  for (const piece of pieces) {
    const canvasMatrix = multiply(parentMatrix, piece.matrix);
    const hiddenGroup = parentHiddenGroup || (piece.isHidden ? piece : undefined);
    if (piece.components.Image || piece.lines)
      yield { piece, canvasMatrix, hiddenGroup, box: transformBox(canvasMatrix, piece.box) };
    yield* drawnPieces(piece.children, canvasMatrix, hiddenGroup);
  }
}

module.exports = { measureTexts, textWidth, textHeight, setTextAreas, pairIconsWithTexts };
