// Writes the arranged pieces as a scene template: y up, origin in the centre of the canvas.
const { asNode } = require('./places.js');

const rounded = (value, digits = 1) => Math.round(value * 10 ** digits) / 10 ** digits || 0;
const pair = (values, digits) => values.map(value => rounded(value, digits));

// Ids from the drawing stay. Other nodes are named after what they show and numbered among their siblings.
function nameAll(pieces, taken) {
  const siblings = new Map();
  for (const piece of pieces) {
    const baseName = piece.id || piece.called || 'group';
    let name = baseName;
    if (!piece.id || siblings.has(name))
      for (let i = 2; siblings.has(name) || taken.has(name); ++i) name = `${baseName}-${i}`;
    siblings.set(name, piece);
    piece.name = name;
    nameAll(piece.children, taken);
  }
}

const imageOf = ({ words: { Image }, fill }) => (fill ? { picture: Image.name, fill } : Image.name);

function nodeOf(piece) {
  const transform = asNode(piece.matrix);
  if (!transform) throw new Error(`${piece.name} is skewed, which a node can't be`);
  const node = { name: piece.name };
  const [x, y] = pair(transform.at), scale = pair(transform.scale, 3), rotation = rounded(-transform.rotation);
  if (x || y) node.at = [x, -y || 0];
  const size = piece.room || piece.size;
  if (size) node.size = pair(size);
  const align = piece.words.Text && piece.words.Text.align;
  if (align) node.pivot = [align === 'Left' ? 0 : 1, 0.5];
  if (scale.some(value => value !== 1)) node.scale = scale;
  if (rotation) node.rotation = rotation;
  if (piece.opacity !== undefined && piece.opacity !== 1) node.opacity = rounded(piece.opacity, 3);
  if (piece.off) node.active = false;
  if (piece.layer) node.layer = piece.layer;
  if (piece.order !== undefined) node.order = piece.order;
  if (piece.colour && !/^#f+$/i.test(piece.colour)) node.colour = piece.colour;
  for (const [name, words] of Object.entries(piece.words)) node[name] = name === 'Image' ? imageOf(piece) : words;
  if (piece.children.length) node.children = piece.children.map(nodeOf);
  return node;
}

// One line per node, so that builds are easy to compare.
function lines(node, indent = '') {
  const { children, ...properties } = node;
  const head = indent + JSON.stringify(properties).slice(0, -1);
  return children ? `${head},"children":[\n${children.map(child => lines(child, indent + ' ')).join(',\n')}]}` : `${head}}`;
}

module.exports = { nameAll, nodeOf, lines };
