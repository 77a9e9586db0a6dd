'use strict';
// Draws the resort.
//   sheet()    every picture as a group with the name that the game uses; its origin is the sprite's pivot
//   layout()   positions in world units, layers, trees that hide an area, download buttons
// content/art/resort/items.json lists the items and their positions, styles.json the styles. kinds.js draws the items, land.js the
// island itself.
//   node generate.js FOLDER    writes resort.svg, the decorated island, and resort-start.svg, the island of a new player
const fs = require('fs');
const path = require('path');
const D = require('./draw');
const KINDS = require('./kinds');
const STYLES = require('../../../content/art/resort/styles.json');
const LIST = require('../../../content/art/resort/items.json');
const land = require('./land');

const WIDTH = 2560, HEIGHT = 1440;
for (const key of Object.keys(STYLES)) STYLES[key].n = +key || 1;
const byId = id => LIST.items[id - 1];

/** One picture: {box, flat, body}; box = [left, top, right, bottom] around the pivot. */
const sprites = {};
const add = (name, kind, style, options) => {
  sprites[name] = {box: KINDS[kind].box(options || {}), flat: KINDS[kind].flat, body: KINDS[kind].draw(style, options || {})};
};

for (const item of LIST.items) {
  if (!item.preview) {  // items with a preview always use another item's pictures
    const look = item.art ? byId(item.art) : item;
    for (const style of [1, 2, 3])
      (look.parts || [look.kind]).forEach((kind, i) => add(`item${item.id}_${i + 1}_${style}`, kind, STYLES[style], look.with));
  }
  if (item.worn) add(item.worn, item.kind, STYLES.worn, item.with);
}
add('tree', 'tree', {n: 0});
add('bush', 'bush', {n: 0});
add('palm', 'palm', {n: 0});
sprites.bg = {box: [0, 0, WIDTH, HEIGHT], flat: true, body: land()};

// Icons of the mission list: the first style of the item, fitted into a square.
const CLEARING = D.shadow(40, 10, 4, 30) + D.put(-14, 30, KINDS.tree.draw({n: 0}), .72) + D.put(26, 32, KINDS.bush.draw({n: 0}), .8) +
  D.put(16, 30,
    D.line('M0 0L26 -62', '#d98a45', 8) + D.path('M-13 -8L13 2L4 24C-4 28 -16 20 -17 12Z', '#cfdbe8') +
      D.line('M18 -66L36 -59', '#ee5a92', 8),
    1.05, 6);
const fitted = (id, size = 112, x = 0, y = 0) => {
  const {body, box: [l, t, r, b]} = sprites[`item${id}_1_1`], scale = +(size / Math.max(r - l, b - t)).toFixed(3);
  return D.put(x - (l + r) / 2 * scale, y - (t + b) / 2 * scale, body, scale);
};
// Icons shared by several jobs: all clearings; flower beds and hedges; benches and picnic tables.
const SHARED = {7: CLEARING, 11: fitted(61, 104, 0, -22) + fitted(11, 100, 0, 20), 12: fitted(40, 88, 12, -20) + fitted(12, 78, -16, 24)};
for (const id of LIST.icons) sprites[`ic_mission${id}`] = {box: [-60, -60, 60, 60], body: SHARED[id] || fitted(id)};

const gradients = body => Object.entries(D.GRADIENTS).filter(([id]) => body.includes(`url(#${id})`)).map(([, g]) => g).join('');
const sheet = () => {
  const bodies = Object.entries(sprites).map(([name, {body}]) => `<g id="${name}">${body}</g>`).join('\n');
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH}" height="${HEIGHT}"><defs>${gradients(bodies)}</defs>${bodies}</svg>`;
};

// ---------- positions
/** The sprite for part i of an item on the map. */
const spriteOf = (item, i, style) => `item${item.art || item.id}_${item.use ? item.use[i] : 1}_${style}`;
/** Whether a plant would hide an item that is rebuilt before the plant's thicket is cleared. */
const crowns = {tree: [-56, -162, 56, -50], palm: [-68, -166, 68, -90], bush: [-36, -54, 36, 0]};
function hides(kind, x, y, thicket) {
  const [l, t, r, b] = crowns[kind];
  return LIST.items.some(item => item.id < thicket && item.kind !== 'ground' && item.at.some(([px, py], i) => {
    const [pl, pt, pr, pb] = sprites[spriteOf(item, i, 1)].box;
    const w = Math.min(x + r, px + pr) - Math.max(x + l, px + pl), h = Math.min(y + b, py + pb) - Math.max(y + t, py + pt);
    return py < y && w > 0 && h > 0 && w * h > .12 * (pr - pl) * (pb - pt);
  }));
}
/** The trees, bushes and palms that cover an area until it is cleared. */
function thicket({item, at: [x, y], size: [a, b]}) {
  const next = D.random(item * 7717), plants = [];
  const rows = Math.max(2, Math.round(b / 27));
  for (let row = 0; row <= rows; row++) {
    const dy = -1 + 2 * row / rows, half = a * Math.sqrt(Math.max(.12, 1 - dy * dy * .8)), count = Math.round(half * 2 / 66) + 1;
    for (let i = 0; i < count; i++) {
      const px = Math.round(x - half + (i + .5 * (row % 2)) * half * 2 / Math.max(1, count - .5) + next() * 16 - 8),
            py = Math.round(y + dy * b + next() * 12 - 6), dice = next();
      const kind = py > 1010 ? (dice < .65 ? 'palm' : 'bush') : dice < .12 ? 'palm' : dice < .74 ? 'tree' : 'bush';
      const low = hides(kind, px, py, item) ? 'bush' : kind;
      if (low === 'bush' && hides(low, px, py, item)) { next(), next(); continue; }
      plants.push([low, px, py, +(.82 + next() * .36).toFixed(2) * (next() < .5 ? -1 : 1)]);
    }
  }
  return {item, plants: plants.sort((p, q) => p[2] - q[2])};
}
const thickets = LIST.thickets.map(thicket);
const order = sprite => sprites[sprite].flat ? 0 : 1;

/** Everything on the island: [sprite, x, y, scale], in drawing order. A negative scale mirrors the sprite. */
function things(styleOf) {
  const list = LIST.scenery.map(p => [...p]);
  for (const item of LIST.items) {
    const style = styleOf(item);
    if (style) item.at.forEach(([x, y], i) => list.push([spriteOf(item, i, style), x, y]));
    else if (item.worn) list.push([item.worn, ...item.at[0]]);
  }
  for (const t of thickets)
    if (!styleOf(byId(t.item))) list.push(...t.plants);
  return list.sort((p, q) => order(p[0]) - order(q[0]) || (order(p[0]) ? p[2] - q[2] : (isGround(q[0]) - isGround(p[0])) || p[2] - q[2]));
}
const isGround = sprite =>
  +(/^ground/.test(sprite) || (/^item(\d+)_/.test(sprite) && byId(+/^item(\d+)_/.exec(sprite)[1]).kind === 'ground'));

function island(list, note) {
  const used = [...new Set(list.map(t => t[0]))];
  const place = ([name, x, y, k = 1]) => `<use href="#${name}" transform="translate(${x} ${y})${k === 1 ? '' : ` scale(${k} ${Math.abs(k)})`}"/>`;
  return [
    `<svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH}" height="${HEIGHT}" viewBox="0 0 ${WIDTH} ${HEIGHT}">`,
    `<!-- ${note} Written by generate.js. Each picture is a group under its name; "placed" sets them out, back to front. -->`,
    `<defs>${gradients(sprites.bg.body + used.map(name => sprites[name].body).join(''))}`,
    ...used.map(name => `<g id="${name}">${sprites[name].body}</g>`),
    '</defs>',
    `<g id="bg">${sprites.bg.body}</g>`,
    '<g id="placed">',
    ...list.map(place),
    '</g>',
    '</svg>\n'
  ].join('\n');
}

/** The layout in world units. */
function layout() {
  const place = (x, y) => ({x: +((x - 200) / 45).toFixed(3), y: +((1350 - y) / 45).toFixed(3)});
  const mean = (list, i) => list.reduce((sum, p) => sum + p[i], 0) / list.length;
  const part = (item, [x, y], i) => {
    const {flat, box} = sprites[spriteOf(item, i, 1)];
    return {picture: `item${item.art || item.id}_${item.use ? item.use[i] : 1}`, ...place(x, y), layer: item.kind === 'ground' ? 'ground' : flat ? 'flat' : 'upright', box: box.map(v => +(v / 45).toFixed(3))};
  };
  return {
    items: LIST.items.map(item => ({id: item.id, name: item.name, worn: item.worn, text: `Mission${item.text || item.id}`, icon: `ic_mission${item.icon || item.id}`, comes: item.comes || 'falls', preview: `item${item.preview || item.id}_1`, ...place(mean(item.at, 0), mean(item.at, 1)), parts: item.at.map((p, i) => part(item, p, i))})),
    trees: thickets.map(t => ({item: t.item, plants: t.plants.map(([sprite, x, y, k]) => ({sprite, ...place(x, y), scale: Math.abs(k), mirrored: k < 0}))})),
    scenery: LIST.scenery.map(([sprite, x, y]) => ({sprite, ...place(x, y)})),
    downloads: Object.entries(LIST.downloads).map(([pack, [x, y]]) => ({pack: +pack, ...place(x, y)}))
  };
}

/** A section of the island itself. */
const landPiece = ([x, y, width, height]) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="${x} ${y} ${width} ${height}"><defs>${gradients(sprites.bg.body)}</defs>${sprites.bg.body}</svg>`;

module.exports = {sheet, layout, landPiece};

if (require.main === module) {
  const out = path.resolve(process.argv[2]), write = (name, text) => fs.writeFileSync(path.join(out, name), text);
  const sample = id => LIST.sample[id] || sample(id - 1);  // one style per area
  write('resort.svg', island(things(item => sample(item.id)), 'The decorated island, one style per area.'));
  write('resort-start.svg', island(things(() => 0), 'The island of a new player.'));
}
