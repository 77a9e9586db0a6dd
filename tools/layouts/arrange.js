// Makes a tree for the game out of the pieces of a drawing: what lies on a tile or button belongs to it, a group stands
// where its background stands, bars get their filling, lists their window, texts their room.
const { measureWords, widthOf } = require('./words.js');
const { identity, move, times, inverse, asNode, apply, union, boxIn, centre, holds } = require('./places.js');

const carriers = /^(tile|wallet|button|pack|title-ribbon|label-ribbon|timer-pill|input-field|speech|talk-bubble|toast)/;
const smallestPart = 0.6;  // of its size, to which a long translation may shrink

const textWidth = ({ lines, words: { Text } }) => Math.max(...lines.map(line => widthOf(Text, line)));

// Each line, and each with the first word of the next: that one must not fit.
const longer = lines => lines.slice(1).map((line, i) => `${lines[i]} ${line.split(' ')[0]}`);
const measureTexts = pieces => measureWords([...every(pieces)].filter(piece => piece.lines)
  .flatMap(piece => [...piece.lines, ...longer(piece.lines)].map(line => [piece.words.Text, line])));

// The width at which a text breaks as it is drawn, if there is one below the whole room.
function widthToBreak({ lines, words: { Text } }, room) {
  const least = textWidth({ lines, words: { Text } }), most = Math.min(room, ...longer(lines).map(line => widthOf(Text, line)));
  return most < room && most > least ? least + (most - least) * 0.8 : room;
}

function* every(pieces) {
  for (const piece of pieces) { yield piece; yield* every(piece.children); }
}

// ---- The tree ----

const boxOf = piece => boxIn(piece.matrix, piece.box);
const middleOf = piece => apply(piece.matrix, centre(piece.box));
const sized = ([width, height]) => [-width / 2, -height / 2, width / 2, height / 2];
const isUpright = ({ matrix: [a, b, c, d] }) => Math.abs(a - 1) + Math.abs(b) + Math.abs(c) + Math.abs(d - 1) < 1e-6;

function resize(piece, size) { piece.size = size; piece.box = sized(size); }

function adopt(parent, child) {
  child.matrix = times(inverse(parent.matrix), child.matrix);
  parent.children.push(child);
}

function settle(piece) {
  const { picture } = piece;
  if (picture) {
    piece.words.Image = picture;
    piece.box = picture.box;
    if (picture.middle) piece.matrix = times(piece.matrix, move(...picture.middle));
    if (!picture.panel) piece.size = undefined;
    if (piece.size) piece.matrix = times(piece.matrix, move(piece.size[0] / 2, piece.size[1] / 2));
  }
  if (piece.lines) {
    const { align, fontSize } = piece.words.Text, width = textWidth(piece), height = textHeight(piece);
    const left = align === 'Left' ? 0 : align === 'Right' ? -width : -width / 2;
    piece.box = [left, -height / 2, left + width, height / 2];
  }
  if (piece.size) piece.box = sized(piece.size);
  return piece.children.length ? settleGroup(piece) : piece;
}

function textHeight({ lines, words: { Text: { fontSize, lineHeight = 1.15 } } }) { return Math.round(fontSize * lineHeight * lines.length); }

function settleGroup(group) {
  group.children = settleAll(group.children);
  if (group.window) return list(group);
  const [first, ...others] = group.children;
  group.called = group.called || first.called;
  const single = !others.length && !(group.id && first.id);
  const isBackground = first.size && !first.id && first.opacity === undefined && !first.off &&
    others.every(other => !other.size || holds(boxOf(first), middleOf(other)));
  const isBody = first.picture && !first.id && first.opacity === undefined && group.placed && first.matrix.every((value, i) => value === identity[i]);
  if (single || isBackground || isBody) {
    for (const other of others) adopt(first, other);
    const opacity = [group, first].some(one => one.opacity !== undefined) ? (group.opacity ?? 1) * (first.opacity ?? 1) : undefined;
    return { ...first, id: group.id || first.id, matrix: times(group.matrix, first.matrix), opacity, off: group.off || first.off };
  }
  const boxes = group.children.filter(child => child.box).map(boxOf), box = boxes.length ? union(boxes) : [0, 0, 0, 0];
  const middle = group.placed ? [0, 0] : centre(box).map(Math.round);
  group.matrix = times(group.matrix, move(...middle));
  for (const child of group.children) child.matrix = times(move(-middle[0], -middle[1]), child.matrix);
  group.box = boxIn(move(-middle[0], -middle[1]), box);
  return group;
}

function settleAll(pieces) {
  return pieces.map(settle).reduce(joinBars, []).reduce(carry, []);
}

function carry(settled, piece) {
  const before = settled[settled.length - 1];
  if (before && before.size && carriers.test(before.called) && piece.box && holds(boxOf(before), middleOf(piece))) adopt(before, piece);
  else settled.push(piece);
  return settled;
}

function joinBars(settled, piece) {
  const before = settled[settled.length - 1];
  if (before && isFilling(piece, before)) {
    fill(before, piece);
  } else if (before && isTip(piece, before)) {
    piece.id = 'tip';
    adopt(before, piece);
  } else {
    settled.push(piece);
  }
  return settled;
}

// A bar uncovers its filling; in the drawing that is as long as the sample says. Rings uncover theirs like a clock.
const isFilling = (piece, bar) => /-fill\b/.test(piece.called) && isUpright(piece) && holds(boxOf(bar), middleOf(piece)) && Boolean(piece.size) === Boolean(bar.size) &&
  !piece.lines && !bar.words.ProgressBar;

function fill(bar, filling) {
  adopt(bar, filling);
  filling.id = 'filling';
  bar.words.ProgressBar = { value: 1 };
  if (!filling.size) return void (filling.fill = 'Clockwise');
  const along = filling.size[0] > filling.size[1] ? 0 : 1, end = along ? -1 : 1;  // from the left, or from below
  const margin = bar.size[along] / 2 - filling.size[along] / 2 + filling.matrix[4 + along] * end, whole = bar.size[along] - 2 * margin;
  bar.words.ProgressBar.value = Math.round(filling.size[along] / whole * 100) / 100;
  if (along) filling.fill = 'Up';
  else bar.end = filling.matrix[4] + filling.size[0] / 2;
  filling.matrix = along ? move(filling.matrix[4], 0) : move(0, filling.matrix[5]);
  resize(filling, along ? [filling.size[0], whole] : [whole, filling.size[1]]);
}
const isTip = (piece, bar) => bar.end !== undefined && !piece.id && !piece.lines && !piece.size && piece.box && Math.abs(middleOf(piece)[0] - apply(bar.matrix, [bar.end, 0])[0]) < 20 &&
  holds(boxOf(bar), middleOf(piece));

// A list and the window it is seen through.
function list(group) {
  const { window } = group, [left, top, right, bottom] = window;
  const rows = union(group.children.map(boxOf)), height = Math.max(bottom - top, Math.round(rows[3] + rows[1] - 2 * top));
  const content = { id: 'content', matrix: identity, words: {}, children: [], size: [right - left, height] };
  content.box = sized(content.size);
  content.matrix = move(0, (height - (bottom - top)) / 2);
  const middle = centre(window);
  const place = times(move(...middle), content.matrix);
  for (const child of group.children) content.children.push({ ...child, matrix: times(inverse(place), child.matrix) });
  return { ...group, matrix: times(group.matrix, move(...middle)), size: [right - left, bottom - top], box: sized([right - left, bottom - top]),
    words: { ScrollView: {}, Clip: {} }, children: [content] };
}

// ---- Room for texts ----

// A text may become as wide as what it lies on, or up to its neighbours there; on a panel or tile also higher.
function giveRoom(pieces, canvas) {
  const all = [...placed(pieces, identity)];
  for (const { piece, here, box } of all) {
    if (!piece.lines) continue;
    const [x, y] = here.slice(4), scale = Math.hypot(here[0], here[1]), width = ([left, , right]) => right - left;
    const grounds = all.filter(other => !other.piece.lines && holds(other.box, centre(box)) && width(other.box) > width(box) * 0.9);
    const ground = grounds.reduce((least, other) => (width(other.box) < width(least.box) ? other : least), { box: canvas });
    const edge = Math.min(30, 4 + width(ground.box) / 20), inner = ground.box.map((value, i) => (i < 2 ? value + edge : value - edge));
    const others = all.filter(other => other.piece !== piece && !holds(other.box, [x, y]) && holds(ground.box, centre(other.box))).map(other => other.box);

    let [left, , right] = union([box, inner]);
    const quarter = (box[3] - box[1]) / 4;
    for (const [l, t, r, b] of others) {
      if (t > box[3] - quarter || b < box[1] + quarter) continue;
      if (r <= box[0] + 4) left = Math.max(left, Math.min(box[0], r + 6));
      else if (l >= box[2] - 4) right = Math.min(right, Math.max(box[2], l - 6));
    }
    const { Text } = piece.words;
    const room = { Left: right - x, Right: x - left }[Text.align] || 2 * Math.min(x - left, right - x);
    piece.room = [Math.round(Math.max(widthToBreak(piece, room / scale), textWidth(piece) + 2)), textHeight(piece)];
    Text.smallest = Math.round(Text.fontSize * smallestPart);

    if (!ground.piece || !/panel|inset|^tile|^speech|bubble/.test(ground.piece.called)) continue;
    const side = { Left: [x, x + room], Right: [x - room, x] }[Text.align] || [x - room / 2, x + room / 2];
    let half = Math.min(y - inner[1], inner[3] - y);
    for (const [l, t, r, b] of others)
      if (l < side[1] && r > side[0]) half = Math.min(half, b < y ? y - b : t - y);
    piece.room[1] = Math.max(piece.room[1], Math.floor(2 * half / scale));
  }
}

// A sign and the word after it fill a button together.
function pairSigns(pieces) {
  for (const button of every(pieces)) {
    const [sign, word, more] = button.children;
    if (!button.size || !/^button/.test(button.called) || more || !word || !word.lines || word.words.Text.align || !sign.picture || sign.size) continue;
    const gap = Math.round(boxOf(word)[0] - boxOf(sign)[2]), [left, , right] = boxOf(sign);
    if (gap < 0) continue;
    word.words.BesideSign = { gap };
    word.room[0] = Math.round(Math.max(word.room[0], button.size[0] * 0.9 - 8 - (right - left) - gap));
  }
}

// Everything that is seen, with its box on the canvas.
function* placed(pieces, matrix) {
  for (const piece of pieces) {
    const here = times(matrix, piece.matrix);
    if (piece.words.Image || piece.lines) yield { piece, here, box: boxIn(here, piece.box) };
    yield* placed(piece.children, here);
  }
}

module.exports = { measureTexts, settleAll, giveRoom, pairSigns, every };
