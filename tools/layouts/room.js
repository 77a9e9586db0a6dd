// Determines how much room each text has: translations are longer than the sample and should shrink only if they have to.
const { measureWords, widthOf } = require('./words.js');
const { identity, times, union, boxIn, centre, holds } = require('./places.js');

const smallestScale = 0.6;  // of its font size

const textWidth = ({ lines, words: { Text } }) => Math.max(...lines.map(line => widthOf(Text, line)));

// Each line with the first word of the next one, which must not fit.
const longer = lines => lines.slice(1).map((line, i) => `${lines[i]} ${line.split(' ')[0]}`);
const measureTexts = pieces => measureWords(pieces.filter(piece => piece.lines)
  .flatMap(piece => [...piece.lines, ...longer(piece.lines)].map(line => [piece.words.Text, line])));

// The width at which a text breaks into lines as drawn, or the whole room if no smaller width does.
function widthToBreak({ lines, words: { Text } }, room) {
  const minWidth = textWidth({ lines, words: { Text } }), maxWidth = Math.min(room, ...longer(lines).map(line => widthOf(Text, line)));
  return maxWidth < room && maxWidth > minWidth ? minWidth + (maxWidth - minWidth) * 0.8 : room;
}

function textHeight({ lines, words: { Text: { fontSize, lineHeight = 1.15 } } }) { return Math.round(fontSize * lineHeight * lines.length); }

// Light effects behind a text don't count as its background.
const isLight = ({ called }) => /^(halo|rays|sparkle)/.test(called);

// A text may grow to the width of its background, or as far as its neighbours there; on a panel or tile also in height.
function giveRoom(pieces, canvas) {
  const all = [...placed(pieces, identity)];
  for (const { piece, canvasMatrix, box, hidden } of all) {
    if (!piece.lines) continue;
    const [x, y] = canvasMatrix.slice(4), scale = Math.hypot(canvasMatrix[0], canvasMatrix[1]), width = ([left, , right]) => right - left;
    const backgrounds = all.filter(other => !other.piece.lines && !isLight(other.piece) && (!other.hidden || other.hidden === hidden) && holds(other.box, centre(box)) && width(other.box) > width(box) * 0.9);
    const background = backgrounds.reduce((least, other) => (width(other.box) < width(least.box) ? other : least), { box: canvas });
    const { room: usableFraction = 1 } = (background.piece && background.piece.picture) || {};
    const margin = Math.min(30, 4 + width(background.box) / 20) + width(background.box) * (1 - usableFraction) / 2, inner = background.box.map((value, i) => (i < 2 ? value + margin : value - margin));
    const neighbours = all.slice(all.indexOf(background) + 1).filter(other => other.piece !== piece && other.hidden === hidden && !holds(other.box, [x, y]) && holds(background.box, centre(other.box))).map(other => other.box);

    let [left, , right] = union([box, inner]);
    const quarter = (box[3] - box[1]) / 4;
    for (const [l, t, r, b] of neighbours) {
      if (t > box[3] - quarter || b < box[1] + quarter) continue;
      if (r <= box[0] + 4) left = Math.max(left, Math.min(box[0], r + 6));
      else if (l >= box[2] - 4) right = Math.min(right, Math.max(box[2], l - 6));
    }
    const { Text } = piece.words;
    const room = { Left: right - x, Right: x - left }[Text.align] || 2 * Math.min(x - left, right - x);
    piece.room = [Math.round(Math.max(room / scale, textWidth(piece) + 2)), textHeight(piece)];
    const asDrawn = Math.round(widthToBreak(piece, piece.room[0]));
    if (asDrawn < piece.room[0]) Object.assign(Text, { width: asDrawn, lines: piece.lines.length });
    Text.smallest = Math.round(Text.fontSize * smallestScale);

    if (!background.piece || !/panel|inset|^tile|^speech|bubble/.test(background.piece.called)) continue;
    const span = { Left: [x, x + room], Right: [x - room, x] }[Text.align] || [x - room / 2, x + room / 2];
    let half = Math.min(y - inner[1], inner[3] - y);
    for (const [l, t, r, b] of neighbours)
      if (l < span[1] && r > span[0]) half = Math.min(half, b < y ? y - b : t - y);
    piece.room[1] = Math.max(piece.room[1], Math.floor(2 * half / scale));
  }
}

// Icon and word of a button share its width and are centred as a pair.
function pairSigns(pieces) {
  for (const button of pieces) {
    const [icon, label, extra] = button.children;
    if (!button.size || !/^button/.test(button.called) || extra || !label || !label.lines || label.words.Text.align || !icon.picture || icon.size) continue;
    const gap = Math.round(boxIn(label.matrix, label.box)[0] - boxIn(icon.matrix, icon.box)[2]), [left, , right] = boxIn(icon.matrix, icon.box);
    if (gap < 0) continue;
    label.words.BesideSign = { gap };
    label.room[0] = Math.round(Math.max(label.room[0], button.size[0] * 0.9 - 8 - (right - left) - gap));
  }
}

// All pictures and texts, each with its box on the canvas. `hidden` is the hidden group that a piece belongs to, because that
// shows at a different time than the rest.
function* placed(pieces, matrix, group) {
  for (const piece of pieces) {
    const canvasMatrix = times(matrix, piece.matrix), hidden = group || (piece.off ? piece : undefined);
    if (piece.words.Image || piece.lines) yield { piece, canvasMatrix, hidden, box: boxIn(canvasMatrix, piece.box) };
    yield* placed(piece.children, canvasMatrix, hidden);
  }
}

module.exports = { measureTexts, textWidth, textHeight, giveRoom, pairSigns };
