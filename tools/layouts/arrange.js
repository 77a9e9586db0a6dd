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
  if (single || isBackground) {
    for (const other of others) adopt(first, other);
    const opacity = [group, first].some(one => one.opacity !== undefined) ? (group.opacity ?? 1) * (first.opacity ?? 1) : undefined;
    return { ...first, id: group.id || first.id, matrix: times(group.matrix, first.matrix), opacity, off: group.off || first.off };
  }
  const box = union(group.children.filter(child => child.box).map(boxOf));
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

// A bar uncovers its filling; in the drawing that is as long as the sample says.
const isFilling = (piece, bar) => piece.size && bar.size && /-fill\b/.test(piece.called) && isUpright(piece) && holds(boxOf(bar), middleOf(piece));

function fill(bar, filling) {
  adopt(bar, filling);
  const margin = filling.matrix[4] - filling.size[0] / 2 + bar.size[0] / 2, whole = bar.size[0] - 2 * margin;
  bar.words.ProgressBar = { value: Math.round(filling.size[0] / whole * 100) / 100 };
  bar.end = filling.matrix[4] + filling.size[0] / 2;
  filling.id = 'filling';
  filling.matrix = move(0, filling.matrix[5]);
  resize(filling, [whole, filling.size[1]]);
}
const isTip = (piece, bar) => bar.end !== undefined && !piece.lines && !piece.size && piece.box && Math.abs(middleOf(piece)[0] - apply(bar.matrix, [bar.end, 0])[0]) < 20 &&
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
    words: { ScrollView: {} }, children: [content] };
}

// ---- Room for texts ----

// As wide as the text may become between its neighbours on the same background.
function giveRoom(pieces, canvas) {
  const visit = (piece, matrix, ground, groundBox) => {
    const here = times(matrix, piece.matrix);
    if (piece.lines) {
      const box = boxIn(here, piece.box), [x, y] = [here[4], here[5]], scale = Math.hypot(here[0], here[1]);
      const edge = Math.min(30, Math.max(8, (groundBox[2] - groundBox[0]) * 0.06));
      let [left, right] = [Math.min(box[0], groundBox[0] + edge), Math.max(box[2], groundBox[2] - edge)];
      for (const other of placed(ground.children, ground.here)) {
        if (other.piece === piece || other.box[1] > box[3] - 4 || other.box[3] < box[1] + 4) continue;
        if (other.box[2] <= box[0] + 4) left = Math.max(left, Math.min(box[0], other.box[2] + 6));
        else if (other.box[0] >= box[2] - 4) right = Math.min(right, Math.max(box[2], other.box[0] - 6));
      }
      const { align } = piece.words.Text;
      const room = align === 'Left' ? right - x : align === 'Right' ? x - left : 2 * Math.min(x - left, right - x);
      piece.room = [Math.round(Math.max(widthToBreak(piece, room / scale), textWidth(piece) + 2)), textHeight(piece)];
      piece.words.Text.smallest = Math.round(piece.words.Text.fontSize * smallestPart);
    }
    const isGround = piece.size && piece.words.Image;
    const next = isGround ? { children: piece.children, here } : ground;
    for (const child of piece.children) visit(child, here, next, isGround ? boxIn(here, piece.box) : groundBox);
  };
  for (const piece of pieces) visit(piece, identity, { children: pieces, here: identity }, canvas);
}

// What stands on a ground, each thing with its box there.
function* placed(pieces, matrix) {
  for (const piece of pieces) {
    const here = times(matrix, piece.matrix);
    if (piece.words.Image || piece.lines) yield { piece, box: boxIn(here, piece.box) };
    if (!piece.size) yield* placed(piece.children, here);
  }
}

module.exports = { measureTexts, settleAll, giveRoom, every };
