// Arranges the pieces of a drawing as a tree for the game: what lies on a tile or button becomes its child, the
// background of a group replaces the group, and progress bars and scrolling lists are assembled.
// read.js describes the fields of a piece.
const { textHeight, textWidth } = require('./text-areas.js');
const {
  centreOf,
  containsPoint,
  identity,
  inverse,
  multiply,
  transformBox,
  transformPoint,
  translation,
  uniteBoxes,
} = require('./geometry.js');

// The labels of pieces that become the parent of what lies on them.
const containerLabels =
  /^(tile|wallet|button|pack|title-ribbon|label-ribbon|timer-pill|input-field|speech|talk-bubble|toast)/;

function* withDescendants(pieces) {
  for (const piece of pieces) {
    yield piece;
    yield* withDescendants(piece.children);
  }
}

const boxInParent = piece => transformBox(piece.matrix, piece.box);
const centreInParent = piece => transformPoint(piece.matrix, centreOf(piece.box));
const centredBox = ([width, height]) => [-width / 2, -height / 2, width / 2, height / 2];
const isOnlyMoved = ({ matrix: [a, b, c, d] }) => Math.abs(a - 1) + Math.abs(b) + Math.abs(c) + Math.abs(d - 1) < 1e-6;

function resize(piece, size) {
  piece.size = size;
  piece.box = centredBox(size);
}

// Makes a sibling a child, without moving it on the screen.
function adopt(parent, child) {
  child.matrix = multiply(inverse(parent.matrix), child.matrix);
  parent.children.push(child);
}

// Moves a piece's origin to its pivot, sets its box and arranges its children.
function arrange(piece) {
  const { picture } = piece;
  if (picture) {
    piece.components.Image = picture;
    piece.box = picture.box;
    if (picture.centre) piece.matrix = multiply(piece.matrix, translation(...picture.centre));
    if (!picture.panel) piece.size = undefined; // only panels, which can be resized, keep the size in the drawing
    if (piece.size) piece.matrix = multiply(piece.matrix, translation(piece.size[0] / 2, piece.size[1] / 2));
  }
  if (piece.lines) {
    const { align } = piece.components.Text;
    const width = textWidth(piece);
    const height = textHeight(piece);
    const left = align === 'Left' ? 0 : align === 'Right' ? -width : -width / 2;
    piece.box = [left, -height / 2, left + width, height / 2];
  }
  if (piece.size) piece.box = centredBox(piece.size);
  return piece.children.length ? arrangeGroup(piece) : piece;
}

// Replaces a group by its only child. If the first of several children is their background, or a picture at the
// group's origin, it replaces the group and becomes the parent of the others. Other groups remain; without a
// transform, their origin moves to the centre of their children.
function arrangeGroup(group) {
  group.children = arrangeAll(group.children);
  if (group.clipBox) return makeScrollView(group);
  const [first, ...others] = group.children;
  group.label = group.label || first.label;
  const isMergeableOnlyChild = !others.length && !(group.id && first.id); // an id must not be lost
  // A child with an id or opacity can't represent the whole group, which would get them, too.
  const isPlain = !first.id && first.opacity === undefined;
  const isBackground =
    isPlain &&
    first.size &&
    !first.isHidden &&
    others.every(other => !other.size || containsPoint(boxInParent(first), centreInParent(other)));
  const isAtOrigin =
    isPlain && first.picture && group.hasTransform && first.matrix.every((value, i) => value === identity[i]);
  if (isMergeableOnlyChild || isBackground || isAtOrigin) {
    for (const other of others) adopt(first, other);
    const opacity = [group, first].some(piece => piece.opacity !== undefined)
      ? (group.opacity ?? 1) * (first.opacity ?? 1)
      : undefined;
    return {
      ...first,
      id: group.id || first.id,
      matrix: multiply(group.matrix, first.matrix),
      opacity,
      isHidden: group.isHidden || first.isHidden,
    };
  }
  const boxes = group.children.filter(child => child.box).map(boxInParent);
  const box = boxes.length ? uniteBoxes(boxes) : [0, 0, 0, 0];
  const [originX, originY] = group.hasTransform ? [0, 0] : centreOf(box).map(Math.round);
  group.matrix = multiply(group.matrix, translation(originX, originY));
  for (const child of group.children) child.matrix = multiply(translation(-originX, -originY), child.matrix);
  group.box = transformBox(translation(-originX, -originY), box);
  return group;
}

function arrangeAll(pieces) {
  return pieces.map(arrange).reduce(joinProgressBars, []).reduce(nestInContainer, []);
}

// Callback for reduce(): adds a piece to its siblings, or to the container before it if it lies on that.
function nestInContainer(siblings, piece) {
  const previous = siblings[siblings.length - 1];
  if (
    previous &&
    previous.size &&
    containerLabels.test(previous.label) &&
    piece.box &&
    containsPoint(boxInParent(previous), centreInParent(piece))
  )
    adopt(previous, piece);
  else siblings.push(piece);
  return siblings;
}

// Callback for reduce(): adds a piece to its siblings, or to the progress bar before it if it belongs to that.
function joinProgressBars(siblings, piece) {
  const previous = siblings[siblings.length - 1];
  if (previous && isFillOf(previous, piece)) {
    addFill(previous, piece);
  } else if (previous && isEndMarkerOf(previous, piece)) {
    piece.id = 'tip';
    adopt(previous, piece);
  } else {
    siblings.push(piece);
  }
  return siblings;
}

const isFillOf = (bar, piece) =>
  /-fill\b/.test(piece.label) &&
  isOnlyMoved(piece) &&
  containsPoint(boxInParent(bar), centreInParent(piece)) &&
  Boolean(piece.size) === Boolean(bar.size) &&
  !piece.lines &&
  !bar.components.ProgressBar;

// Makes a progress bar of its background and its fill, which the drawing shows at a sample value. A fill without a size
// is a ring, which the game reveals clockwise.
function addFill(bar, fill) {
  adopt(bar, fill);
  fill.id = 'filling';
  bar.components.ProgressBar = { value: 1 };
  if (!fill.size) {
    fill.fillDirection = 'Clockwise';
    return;
  }
  const isVertical = fill.size[0] <= fill.size[1];
  const axis = isVertical ? 1 : 0;
  const direction = isVertical ? -1 : 1; // upwards, or to the right
  const filledLength = fill.size[axis];
  const fillCentre = fill.matrix[4 + axis]; // relative to the centre of the bar
  // The fill begins at a margin from one end of the bar. A complete fill leaves the same margin at the other end.
  const margin = bar.size[axis] / 2 - filledLength / 2 + fillCentre * direction;
  const fullLength = bar.size[axis] - 2 * margin;
  bar.components.ProgressBar.value = Math.round((filledLength / fullLength) * 100) / 100;
  if (isVertical) fill.fillDirection = 'Up';
  else bar.rightEndOfFill = fill.matrix[4] + fill.size[0] / 2;
  fill.matrix = isVertical ? translation(fill.matrix[4], 0) : translation(0, fill.matrix[5]);
  resize(fill, isVertical ? [fill.size[0], fullLength] : [fullLength, fill.size[1]]);
}

// An end marker (`tip` in the layout) is a picture at the end of the fill, which moves with it.
const isEndMarkerOf = (bar, piece) =>
  bar.rightEndOfFill !== undefined &&
  !piece.id &&
  !piece.lines &&
  !piece.size &&
  piece.box &&
  Math.abs(centreInParent(piece)[0] - transformPoint(bar.matrix, [bar.rightEndOfFill, 0])[0]) < 20 &&
  containsPoint(boxInParent(bar), centreInParent(piece));

// Turns a clipped group into a scrolling list: the visible window, with the whole content as its child.
function makeScrollView(group) {
  const { clipBox } = group;
  const [left, top, right, bottom] = clipBox;
  const size = [right - left, bottom - top];
  const rowsBox = uniteBoxes(group.children.map(boxInParent));
  // The space below the last row is equal to that above the first.
  const contentHeight = Math.max(size[1], Math.round(rowsBox[3] + rowsBox[1] - 2 * top));
  const content = {
    id: 'content',
    matrix: translation(0, (contentHeight - size[1]) / 2),
    components: {},
    children: [],
  };
  resize(content, [size[0], contentHeight]);
  const clipCentre = translation(...centreOf(clipBox));
  const contentMatrix = multiply(clipCentre, content.matrix);
  for (const child of group.children)
    content.children.push({ ...child, matrix: multiply(inverse(contentMatrix), child.matrix) });
  return {
    ...group,
    matrix: multiply(group.matrix, clipCentre),
    size,
    box: centredBox(size),
    components: { ScrollView: {}, Clip: {} },
    children: [content],
  };
}

module.exports = { withDescendants, arrangeAll };
