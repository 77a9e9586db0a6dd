'use strict';
// Draws the resort and prepares its layout for the game. content/art/resort/notes.md describes items.json, which
// lists the decorations (items), and styles.json. kinds.js draws the items, land.js the land below them, and
// thickets.js places wild plants on what isn't cleared yet.
//   sheet()    an SVG with all sprites, each in a group with its name; the group's origin is the sprite's anchor
//   layout()   the content of resort.json: all items, plants and download buttons, with their positions
// To see the whole island:
//   node tools/art/resort/generate.js FOLDER
// writes resort.svg, the decorated island, and resort-start.svg, the island of a new player.
const fs = require('fs');
const path = require('path');
const draw = require('./draw');
const kinds = require('./kinds');
const styles = require('../../../content/art/resort/styles.json');
const resort = require('../../../content/art/resort/items.json');
const drawLand = require('./land');
const growThickets = require('./thickets');

const WIDTH = 2560;
const HEIGHT = 1440;
for (const key of Object.keys(styles)) styles[key].number = +key || 1; // the style "worn" counts as style 1
const itemById = id => resort.items[id - 1];

// ---------- pictures
/** {name: {box, flat, body}}: box is [left, top, right, bottom] around the anchor, flat means that the sprite lies on
 *  the ground, body is the SVG. */
const sprites = {};
const addSprite = (name, kind, style, options = {}) => {
  sprites[name] = { box: kinds[kind].box(options), flat: kinds[kind].flat, body: kinds[kind].draw(style, options) };
};

for (const item of resort.items) {
  // On the island, an item with `art` is shown with another item's sprites. Its own sprites are only for the panel
  // where the player chooses a style. With `preview`, that panel uses another item's sprites, too.
  if (!item.preview) {
    const drawnItem = item.art ? itemById(item.art) : item;
    for (const style of [1, 2, 3])
      (drawnItem.parts || [drawnItem.kind]).forEach((kind, i) =>
        addSprite(`item${item.id}_${i + 1}_${style}`, kind, styles[style], drawnItem.with),
      );
  }
  if (item.worn) addSprite(item.worn, item.kind, styles.worn, item.with); // the picture before renovation
}
addSprite('tree', 'tree', { number: 0 });
addSprite('tree-lime', 'tree', { number: 0 }, { leaf: '#92cf4a' });
addSprite('tree-teal', 'tree', { number: 0 }, { leaf: '#3cb491' });
addSprite('tree-peach', 'tree', { number: 0 }, { leaf: '#ff9f5a' });
addSprite('bush', 'bush', { number: 0 });
addSprite('palm', 'palm', { number: 0 });
sprites.bg = { box: [0, 0, WIDTH, HEIGHT], flat: true, body: drawLand() };

// Icons for the list of missions: usually the item in its first style, small enough for a square of `size` and for the
// round badge in the list.
const fitIntoIcon = (id, size = 112, x = 0, y = 0) => {
  const { body, box } = sprites[`item${id}_1_1`];
  const [left, top, right, bottom] = box;
  const width = right - left;
  const height = bottom - top;
  const scale = +(size * Math.min(1 / Math.max(width, height), 1.18 / Math.hypot(width, height))).toFixed(3);
  return draw.put(x - ((left + right) / 2) * scale, y - ((top + bottom) / 2) * scale, body, scale);
};
const axe =
  draw.line('M0 0L26 -62', '#d98a45', 8) +
  draw.path('M-13 -8L13 2L4 24C-4 28 -16 20 -17 12Z', '#cfdbe8') +
  draw.line('M18 -66L36 -59', '#ee5a92', 8);
const clearingIcon =
  draw.shadow(40, 10, 4, 30) +
  draw.put(-14, 30, kinds.tree.draw({ number: 0 }), 0.72) +
  draw.put(26, 32, kinds.bush.draw({ number: 0 }), 0.8) +
  draw.put(16, 30, axe, 1.05, 6);
// These icons show several things: 7 is for all clearings, 11 for flower beds and the hedge, 12 for benches and
// picnic tables.
const composedIcons = {
  7: clearingIcon,
  11: fitIntoIcon(61, 104, 0, -22) + fitIntoIcon(11, 100, 0, 20),
  12: fitIntoIcon(40, 88, 12, -20) + fitIntoIcon(12, 78, -16, 24),
};
for (const id of resort.icons)
  sprites[`ic_mission${id}`] = { box: [-60, -60, 60, 60], body: composedIcons[id] || fitIntoIcon(id) };

const gradientsFor = body =>
  Object.entries(draw.GRADIENTS)
    .filter(([id]) => body.includes(`url(#${id})`))
    .map(([, gradient]) => gradient)
    .join('');
const sheet = () => {
  const groups = Object.entries(sprites)
    .map(([name, { body }]) => `<g id="${name}">${body}</g>`)
    .join('\n');
  const defs = `<defs>${gradientsFor(groups)}</defs>`;
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH}" height="${HEIGHT}">${defs}${groups}</svg>`;
};

// ---------- positions
/** The name of the sprite for part i of an item. */
const spriteOf = (item, i, style) => `item${item.art || item.id}_${item.use ? item.use[i] : 1}_${style}`;

const thickets = growThickets(
  resort.items
    .filter(({ kind }) => kind !== 'ground')
    .flatMap(item =>
      item.at.map(([x, y], i) => ({ id: item.id, kind: item.kind, x, y, box: sprites[spriteOf(item, i, 1)].box })),
    ),
);

const isGround = sprite => {
  const item = /^item(\d+)_/.exec(sprite);
  return /^ground/.test(sprite) || (item !== null && itemById(+item[1]).kind === 'ground');
};
/** Everything on the island: [sprite, x, y, scale], in drawing order. A negative scale mirrors the sprite.
 *  styleOf(item) is the style in which an item was built, or 0 if it wasn't. */
function placedSprites(styleOf) {
  const placed = resort.scenery.map(plant => [...plant]);
  for (const item of resort.items) {
    const style = styleOf(item);
    if (style) item.at.forEach(([x, y], i) => placed.push([spriteOf(item, i, style), x, y]));
    else if (item.worn) placed.push([item.worn, ...item.at[0]]);
  }
  for (const thicket of thickets) if (!styleOf(itemById(thicket.clearingItemId))) placed.push(...thicket.plants);
  const layerOf = sprite => (!sprites[sprite].flat ? 2 : isGround(sprite) ? 0 : 1);
  return placed.sort(([spriteA, , yA], [spriteB, , yB]) => layerOf(spriteA) - layerOf(spriteB) || yA - yB);
}

function drawIsland(placed, comment) {
  const used = [...new Set(placed.map(([name]) => name))];
  const useSprite = ([name, x, y, scale = 1]) => {
    const scaling = scale === 1 ? '' : ` scale(${scale} ${Math.abs(scale)})`;
    return `<use href="#${name}" transform="translate(${x} ${y})${scaling}"/>`;
  };
  return [
    `<svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH}" height="${HEIGHT}" viewBox="0 0 ${WIDTH} ${HEIGHT}">`,
    `<!-- ${comment} Generated by tools/art/resort/generate.js. The group "placed" shows the pictures defined above`,
    'it, back to front. -->',
    `<defs>${gradientsFor(sprites.bg.body + used.map(name => sprites[name].body).join(''))}`,
    ...used.map(name => `<g id="${name}">${sprites[name].body}</g>`),
    '</defs>',
    `<g id="bg">${sprites.bg.body}</g>`,
    '<g id="placed">',
    ...placed.map(useSprite),
    '</g>',
    '</svg>\n',
  ].join('\n');
}

/** The content of resort.json, in metres. A metre is 45 units of the drawing, y points up (except in `box`), and
 *  the origin is at 200, 1350 in the drawing. */
function layout() {
  const toMetres = (x, y) => ({ x: +((x - 200) / 45).toFixed(3), y: +((1350 - y) / 45).toFixed(3) });
  const mean = (positions, axis) => positions.reduce((sum, position) => sum + position[axis], 0) / positions.length;
  const part = (item, [x, y], i) => {
    const { flat, box } = sprites[spriteOf(item, i, 1)];
    return {
      picture: `item${item.art || item.id}_${item.use ? item.use[i] : 1}`,
      ...toMetres(x, y),
      layer: item.kind === 'ground' ? 'ground' : flat ? 'flat' : 'upright',
      box: box.map(value => +(value / 45).toFixed(3)),
    };
  };
  return {
    items: resort.items.map(item => ({
      id: item.id,
      name: item.name,
      worn: item.worn,
      text: `Mission${item.text || item.id}`,
      icon: `ic_mission${item.icon || item.id}`,
      comes: item.comes || 'falls',
      preview: `item${item.preview || item.id}_1`,
      ...toMetres(mean(item.at, 0), mean(item.at, 1)),
      parts: item.at.map((position, i) => part(item, position, i)),
    })),
    trees: thickets.map(({ clearingItemId, plants }) => ({
      item: clearingItemId,
      plants: plants.map(([sprite, x, y, scale]) => ({
        sprite,
        ...toMetres(x, y),
        scale: Math.abs(scale),
        mirrored: scale < 0,
      })),
    })),
    scenery: resort.scenery.map(([sprite, x, y]) => ({ sprite, ...toMetres(x, y) })),
    downloads: Object.entries(resort.downloads).map(([pack, [x, y]]) => ({ pack: +pack, ...toMetres(x, y) })),
  };
}

/** An area of the land, as plain SVG. */
const landAreaToSvg = (x, y, width, height) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="${x} ${y} ${width} ${height}">` +
  `<defs>${gradientsFor(sprites.bg.body)}</defs>${sprites.bg.body}</svg>`;

module.exports = { sheet, layout, landAreaToSvg };

if (require.main === module) {
  if (!process.argv[2]) {
    console.error('Usage: node tools/art/resort/generate.js FOLDER');
    process.exit(1);
  }
  const out = path.resolve(process.argv[2]);
  const write = (name, svg) => fs.writeFileSync(path.join(out, name), svg);
  // An item that `sample` doesn't list has the style of the one before it.
  const sampleStyleOf = id => resort.sample[id] || sampleStyleOf(id - 1);
  const decorated = placedSprites(item => sampleStyleOf(item.id));
  const untouched = placedSprites(() => 0);
  write('resort.svg', drawIsland(decorated, 'The decorated island, one style per area.'));
  write('resort-start.svg', drawIsland(untouched, 'The island of a new player.'));
}
