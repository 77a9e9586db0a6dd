// Turns the arranged pieces of a layout into the nodes of a scene, where y points up.
const { decompose } = require('./geometry.js');

// `|| 0` turns -0 into 0 here and below.
const round = (value, digits = 1) => Math.round(value * 10 ** digits) / 10 ** digits || 0;
const roundAll = (values, digits) => values.map(value => round(value, digits));

// Pieces with an id in the drawing keep it as their name. Others are named after what they show. A number is added if
// a sibling has the name already, or if a piece without an id would get a name that is an id in the drawing.
function nameAll(pieces, idsInDrawing) {
  const siblingNames = new Set();
  for (const piece of pieces) {
    const baseName = piece.id || piece.label || 'group';
    let name = baseName;
    if (!piece.id || siblingNames.has(name))
      for (let i = 2; siblingNames.has(name) || idsInDrawing.has(name); i++) name = `${baseName}-${i}`;
    siblingNames.add(name);
    piece.name = name;
    nameAll(piece.children, idsInDrawing);
  }
}

const imageProperty = ({ components: { Image }, fillDirection }) =>
  fillDirection ? { picture: Image.name, fill: fillDirection } : Image.name;

function toNode(piece) {
  const transform = decompose(piece.matrix);
  if (!transform) throw new Error(`${piece.name} is skewed, which a node can't be`);
  const node = { name: piece.name };
  const [x, y] = roundAll(transform.position);
  const scale = roundAll(transform.scale, 3);
  const rotation = round(-transform.rotation);
  if (x || y) node.at = [x, -y || 0];
  const size = piece.textArea || piece.size;
  if (size) node.size = roundAll(size);
  const align = piece.components.Text && piece.components.Text.align;
  if (align) node.pivot = [align === 'Left' ? 0 : 1, 0.5]; // centred text has no `align`
  if (scale.some(value => value !== 1)) node.scale = scale;
  if (rotation) node.rotation = rotation;
  if (piece.opacity !== undefined && piece.opacity !== 1) node.opacity = round(piece.opacity, 3);
  if (piece.isHidden) node.active = false;
  if (piece.layer) node.layer = piece.layer;
  if (piece.order !== undefined) node.order = piece.order;
  if (piece.colour && !/^#f+$/i.test(piece.colour)) node.colour = piece.colour; // white is the default
  for (const [name, component] of Object.entries(piece.components))
    node[name] = name === 'Image' ? imageProperty(piece) : component;
  if (piece.children.length) node.children = piece.children.map(toNode);
  return node;
}

// JSON with one line per node, so that builds are easy to compare.
function toJson(node, indent = '') {
  const { children, ...properties } = node;
  const start = indent + JSON.stringify(properties).slice(0, -1);
  return children
    ? `${start},"children":[\n${children.map(child => toJson(child, indent + ' ')).join(',\n')}]}`
    : `${start}}`;
}

module.exports = { nameAll, toNode, toJson };
