// Arranges the pieces of a drawing as a tree for the game: what lies on a tile or button becomes its child, a group takes the
// place of its background, bars get their filling and lists their window.
const { textHeight, textWidth } = require('./room.js');
const { identity, move, times, inverse, apply, union, boxIn, centre, holds } = require('./places.js');

const carriers = /^(tile|wallet|button|pack|title-ribbon|label-ribbon|timer-pill|input-field|speech|talk-bubble|toast)/;

function* every(pieces) {
  for (const piece of pieces) { yield piece; yield* every(piece.children); }
}

const boxOf = piece => boxIn(piece.matrix, piece.box);
const middleOf = piece => apply(piece.matrix, centre(piece.box));
const sized = ([width, height]) => [-width / 2, -height / 2, width / 2, height / 2];
const isUpright = ({ matrix: [a, b, c, d] }) => Math.abs(a - 1) + Math.abs(b) + Math.abs(c) + Math.abs(d - 1) < 1e-6;

function resize(piece, size) { piece.size = size; piece.box = sized(size); }

function adopt(parent, child) {
  child.matrix = times(inverse(parent.matrix), child.matrix);
  parent.children.push(child);
}

// Moves a piece's origin to the point that it turns and scales around, and sets its box.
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
    const { align } = piece.words.Text, width = textWidth(piece), height = textHeight(piece);
    const left = align === 'Left' ? 0 : align === 'Right' ? -width : -width / 2;
    piece.box = [left, -height / 2, left + width, height / 2];
  }
  if (piece.size) piece.box = sized(piece.size);
  return piece.children.length ? settleGroup(piece) : piece;
}

// Replaces a group by its only child, or by its background with everything else as children. Any other group gets its origin in
// the middle of its children.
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

// If a piece lies on the tile or button before it, it becomes its child.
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

// A progress bar reveals its filling, which the drawing shows at a sample value. Rings reveal theirs clockwise.
const isFilling = (piece, bar) => /-fill\b/.test(piece.called) && isUpright(piece) && holds(boxOf(bar), middleOf(piece)) && Boolean(piece.size) === Boolean(bar.size) &&
  !piece.lines && !bar.words.ProgressBar;

function fill(bar, filling) {
  adopt(bar, filling);
  filling.id = 'filling';
  bar.words.ProgressBar = { value: 1 };
  if (!filling.size) return void (filling.fill = 'Clockwise');
  const axis = filling.size[0] > filling.size[1] ? 0 : 1, direction = axis ? -1 : 1;  // from the left, or from below
  const margin = bar.size[axis] / 2 - filling.size[axis] / 2 + filling.matrix[4 + axis] * direction, fullLength = bar.size[axis] - 2 * margin;
  bar.words.ProgressBar.value = Math.round(filling.size[axis] / fullLength * 100) / 100;
  if (axis) filling.fill = 'Up';
  else bar.end = filling.matrix[4] + filling.size[0] / 2;
  filling.matrix = axis ? move(filling.matrix[4], 0) : move(0, filling.matrix[5]);
  resize(filling, axis ? [filling.size[0], fullLength] : [fullLength, filling.size[1]]);
}
const isTip = (piece, bar) => bar.end !== undefined && !piece.id && !piece.lines && !piece.size && piece.box && Math.abs(middleOf(piece)[0] - apply(bar.matrix, [bar.end, 0])[0]) < 20 &&
  holds(boxOf(bar), middleOf(piece));

// A scrolling list: the visible window, with the content as its child.
function list(group) {
  const { window } = group, [left, top, right, bottom] = window;
  const rows = union(group.children.map(boxOf)), height = Math.max(bottom - top, Math.round(rows[3] + rows[1] - 2 * top));
  const content = { id: 'content', matrix: identity, words: {}, children: [], size: [right - left, height] };
  content.box = sized(content.size);
  content.matrix = move(0, (height - (bottom - top)) / 2);
  const middle = centre(window);
  const origin = times(move(...middle), content.matrix);
  for (const child of group.children) content.children.push({ ...child, matrix: times(inverse(origin), child.matrix) });
  return { ...group, matrix: times(group.matrix, move(...middle)), size: [right - left, bottom - top], box: sized([right - left, bottom - top]),
    words: { ScrollView: {}, Clip: {} }, children: [content] };
}

module.exports = { every, boxOf, settleAll };
