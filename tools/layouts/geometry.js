// Geometry of SVG: a matrix is [a, b, c, d, e, f] as in `matrix(...)`, a box is [left, top, right, bottom].
const { parseNumbers } = require('../art/render.js');

const identity = [1, 0, 0, 1, 0, 0];
const translation = (x, y) => [1, 0, 0, 1, x, y];

// The transform that applies the second matrix, then the first.
const multiply = ([a, b, c, d, e, f], [g, h, i, j, k, l]) => [
  a * g + c * h,
  b * g + d * h,
  a * i + c * j,
  b * i + d * j,
  a * k + c * l + e,
  b * k + d * l + f,
];

const inverse = ([a, b, c, d, e, f]) => {
  const determinant = a * d - b * c;
  return [
    d / determinant,
    -b / determinant,
    -c / determinant,
    a / determinant,
    (c * f - d * e) / determinant,
    (b * e - a * f) / determinant,
  ];
};

const transformFunctions = {
  translate: ([x, y = 0]) => translation(x, y),
  scale: ([x, y = x]) => [x, 0, 0, y, 0, 0],
  rotate: ([degrees, x = 0, y = 0]) => {
    const [cos, sin] = [Math.cos((degrees * Math.PI) / 180), Math.sin((degrees * Math.PI) / 180)];
    return [translation(x, y), [cos, sin, -sin, cos, 0, 0], translation(-x, -y)].reduce(multiply);
  },
  skewX: ([degrees]) => [1, 0, Math.tan((degrees * Math.PI) / 180), 1, 0, 0],
  matrix: values => values,
};
// The matrix of a `transform` attribute.
const parseTransform = text =>
  [...(text || '').matchAll(/(\w+)\(([^)]*)\)/g)]
    .map(([, name, values]) => transformFunctions[name](parseNumbers(values)))
    .reduce(multiply, identity);

// Splits a matrix into the position, scale and rotation (in degrees, clockwise) of a node in the game. Returns null
// for a skewed matrix, because nodes can't be skewed.
function decompose([a, b, c, d, e, f]) {
  const sign = a * d - b * c < 0 ? -1 : 1; // negative if mirrored
  const scale = [Math.hypot(a, b) * sign, Math.hypot(c, d)];
  const isSkewed = Math.abs(a * c + b * d) > 1e-3 * Math.abs(scale[0] * scale[1]); // the axes aren't at right angles
  if (isSkewed) return null;
  return { position: [e, f], scale, rotation: (Math.atan2(b * sign, a * sign) * 180) / Math.PI };
}

const transformPoint = ([a, b, c, d, e, f], [x, y]) => [a * x + c * y + e, b * x + d * y + f];
const uniteBoxes = boxes =>
  boxes.reduce((p, q) => [Math.min(p[0], q[0]), Math.min(p[1], q[1]), Math.max(p[2], q[2]), Math.max(p[3], q[3])]);
// The bounding box of a transformed box.
function transformBox(matrix, [left, top, right, bottom]) {
  const corners = [left, right].flatMap(x => [top, bottom].map(y => transformPoint(matrix, [x, y])));
  return uniteBoxes(corners.map(([x, y]) => [x, y, x, y]));
}
const centreOf = ([left, top, right, bottom]) => [(left + right) / 2, (top + bottom) / 2];
const containsPoint = ([left, top, right, bottom], [x, y]) => x >= left && x <= right && y >= top && y <= bottom;

module.exports = {
  identity,
  translation,
  multiply,
  inverse,
  parseTransform,
  decompose,
  transformPoint,
  uniteBoxes,
  transformBox,
  centreOf,
  containsPoint,
};
