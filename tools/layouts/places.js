// Geometry of SVG: a matrix is [a, b, c, d, e, f] as in `matrix(...)`, a box is [left, top, right, bottom].
const numbers = list => (list || '').split(/[\s,]+/).filter(Boolean).map(Number);
const identity = [1, 0, 0, 1, 0, 0];
const move = (x, y) => [1, 0, 0, 1, x, y];

const times = ([a, b, c, d, e, f], [g, h, i, j, k, l]) =>
  [a * g + c * h, b * g + d * h, a * i + c * j, b * i + d * j, a * k + c * l + e, b * k + d * l + f];

const inverse = ([a, b, c, d, e, f]) => {
  const area = a * d - b * c;
  return [d / area, -b / area, -c / area, a / area, (c * f - d * e) / area, (b * e - a * f) / area];
};

const kinds = {
  translate: ([x, y = 0]) => move(x, y),
  scale: ([x, y = x]) => [x, 0, 0, y, 0, 0],
  rotate: ([degrees, x = 0, y = 0]) => {
    const [cos, sin] = [Math.cos(degrees * Math.PI / 180), Math.sin(degrees * Math.PI / 180)];
    return [[1, 0, 0, 1, x, y], [cos, sin, -sin, cos, 0, 0], [1, 0, 0, 1, -x, -y]].reduce(times);
  },
  skewX: ([degrees]) => [1, 0, Math.tan(degrees * Math.PI / 180), 1, 0, 0],
  matrix: values => values,
};
const matrixOf = text => [...(text || '').matchAll(/(\w+)\(([^)]*)\)/g)].map(([, kind, values]) => kinds[kind](numbers(values))).reduce(times, identity);

// Splits a matrix into what a node can express: position, scale and rotation (clockwise). Returns null if it is skewed.
function asNode([a, b, c, d, e, f]) {
  const mirrored = a * d - b * c < 0 ? -1 : 1;
  const scale = [Math.hypot(a, b) * mirrored, Math.hypot(c, d)];
  if (Math.abs(a * c + b * d) > 1e-3 * Math.abs(scale[0] * scale[1])) return null;
  return { at: [e, f], scale, rotation: Math.atan2(b * mirrored, a * mirrored) * 180 / Math.PI };
}

const apply = ([a, b, c, d, e, f], [x, y]) => [a * x + c * y + e, b * x + d * y + f];
const union = boxes => boxes.reduce((p, q) => [Math.min(p[0], q[0]), Math.min(p[1], q[1]), Math.max(p[2], q[2]), Math.max(p[3], q[3])]);
const boxIn = (matrix, [l, t, r, b]) => union([[l, t], [r, t], [l, b], [r, b]].map(corner => apply(matrix, corner)).map(([x, y]) => [x, y, x, y]));
const centre = ([l, t, r, b]) => [(l + r) / 2, (t + b) / 2];
const holds = ([l, t, r, b], [x, y]) => x >= l && x <= r && y >= t && y <= b;

module.exports = { numbers, identity, move, times, inverse, matrixOf, asNode, apply, union, boxIn, centre, holds };
