'use strict';
// Draws the resort and prepares its layout for the game. content/art/resort/notes.md describes items.json, which
// lists the decorations (items), and styles.json. kinds.js draws the items, land.js the land below them.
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

const WIDTH = 2560, HEIGHT = 1440;
for (const key of Object.keys(styles)) styles[key].number = +key || 1;  // the style "worn" counts as style 1
const itemById = id => resort.items[id - 1];

// ---------- pictures
/** {name: {box, flat, body}}: box is [left, top, right, bottom] around the anchor, flat means that the sprite lies on
 *  the ground, body is the SVG. */
const sprites = {};
const addSprite = (name, kind, style, options = {}) => {
  sprites[name] = {box: kinds[kind].box(options), flat: kinds[kind].flat, body: kinds[kind].draw(style, options)};
};

for (const item of resort.items) {
  // On the island, an item with `art` is shown with another item's sprites. Its own sprites are only for the panel
  // where the player chooses a style. With `preview`, that panel uses another item's sprites, too.
  if (!item.preview) {
    const drawnItem = item.art ? itemById(item.art) : item;
    for (const style of [1, 2, 3])
      (drawnItem.parts || [drawnItem.kind]).forEach((kind, i) => addSprite(`item${item.id}_${i + 1}_${style}`, kind, styles[style], drawnItem.with));
  }
  if (item.worn) addSprite(item.worn, item.kind, styles.worn, item.with);  // the picture before renovation
}
addSprite('tree', 'tree', {number: 0});
addSprite('tree-lime', 'tree', {number: 0}, {leaf: '#92cf4a'});
addSprite('tree-teal', 'tree', {number: 0}, {leaf: '#3cb491'});
addSprite('tree-peach', 'tree', {number: 0}, {leaf: '#ff9f5a'});
addSprite('bush', 'bush', {number: 0});
addSprite('palm', 'palm', {number: 0});
sprites.bg = {box: [0, 0, WIDTH, HEIGHT], flat: true, body: drawLand()};

// Icons for the list of missions: usually the item in its first style, small enough for a square of `size` and for the
// round badge in the list.
const fitIntoIcon = (id, size = 112, x = 0, y = 0) => {
  const {body, box: [left, top, right, bottom]} = sprites[`item${id}_1_1`], width = right - left, height = bottom - top;
  const scale = +(size * Math.min(1 / Math.max(width, height), 1.18 / Math.hypot(width, height))).toFixed(3);
  return draw.put(x - (left + right) / 2 * scale, y - (top + bottom) / 2 * scale, body, scale);
};
const clearingIcon = draw.shadow(40, 10, 4, 30) + draw.put(-14, 30, kinds.tree.draw({number: 0}), .72) + draw.put(26, 32, kinds.bush.draw({number: 0}), .8) +
  draw.put(16, 30,  // an axe
    draw.line('M0 0L26 -62', '#d98a45', 8) + draw.path('M-13 -8L13 2L4 24C-4 28 -16 20 -17 12Z', '#cfdbe8') +
      draw.line('M18 -66L36 -59', '#ee5a92', 8),
    1.05, 6);
// These icons show several things: 7 is for all clearings, 11 for flower beds and the hedge, 12 for benches and
// picnic tables.
const composedIcons = {
  7: clearingIcon,
  11: fitIntoIcon(61, 104, 0, -22) + fitIntoIcon(11, 100, 0, 20),
  12: fitIntoIcon(40, 88, 12, -20) + fitIntoIcon(12, 78, -16, 24)
};
for (const id of resort.icons) sprites[`ic_mission${id}`] = {box: [-60, -60, 60, 60], body: composedIcons[id] || fitIntoIcon(id)};

const gradientsFor = body => Object.entries(draw.GRADIENTS).filter(([id]) => body.includes(`url(#${id})`)).map(([, gradient]) => gradient).join('');
const sheet = () => {
  const groups = Object.entries(sprites).map(([name, {body}]) => `<g id="${name}">${body}</g>`).join('\n');
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH}" height="${HEIGHT}"><defs>${gradientsFor(groups)}</defs>${groups}</svg>`;
};

// ---------- positions
/** The name of the sprite for part i of an item. */
const spriteOf = (item, i, style) => `item${item.art || item.id}_${item.use ? item.use[i] : 1}_${style}`;

/** The area of a plant that hides what is behind it. */
const crownBoxes = {tree: [-45, -118, 45, -36], palm: [-60, -142, 60, -78], bush: [-29, -40, 29, 6]};
/** Whether a plant would hide too much of an item that the player builds before clearing the plant away. Clearing it
 *  is the mission of the item `clearingItemId`. */
function hidesEarlierItem(kind, x, y, clearingItemId) {
  const [left, top, right, bottom] = crownBoxes[kind];
  return resort.items.some(item => item.id < clearingItemId && item.kind !== 'ground' && item.at.some(([itemX, itemY], i) => {
    const [itemLeft, itemTop, itemRight, itemBottom] = sprites[spriteOf(item, i, 1)].box;
    const overlapWidth = Math.min(x + right, itemX + itemRight) - Math.max(x + left, itemX + itemLeft);
    const overlapHeight = Math.min(y + bottom, itemY + itemBottom) - Math.max(y + top, itemY + itemTop);
    return itemY < y && overlapWidth > 0 && overlapHeight > 0 &&
      overlapWidth * overlapHeight > .12 * (itemRight - itemLeft) * (itemBottom - itemTop);
  }));
}
/** The ellipse that the crown of a plant fills. */
function crownOf([kind, x, y, scale = 1]) {
  const [left, top, right, bottom] = crownBoxes[kind.split('-')[0]].map(value => value * Math.abs(scale));
  const lean = kind === 'palm' ? 12 * scale : 0;
  return {x: x + lean, y: y + (top + bottom) / 2, radiusX: (right - left) / 2, radiusY: (bottom - top) / 2};
}
/** Whether nearer plants hide a plant, or all but an edge that would peep out. */
function isHidden(plant, otherPlants) {
  const {x, y, radiusX, radiusY} = crownOf(plant), steps = [-.8, -.4, 0, .4, .8];
  const nearerCrowns = [...otherPlants, ...resort.scenery].filter(([, , footY]) => footY > plant[2]).map(crownOf);
  const hides = (crown, pointX, pointY) => Math.hypot((pointX - crown.x) / crown.radiusX, (pointY - crown.y) / crown.radiusY) < 1;
  const points = steps.flatMap(dx => steps.map(dy => [dx, dy])).filter(([dx, dy]) => Math.hypot(dx, dy) < 1);
  const hidden = points.filter(([dx, dy]) => nearerCrowns.some(crown => hides(crown, x + dx * radiusX, y + dy * radiusY)));
  return hidden.length > (plant[0] === 'bush' ? .5 : .75) * points.length;  // a bush has no trunk that shows what it is
}
/**
 * Whether a plant would seem to grow out of a nearer one, because they stand in one line or because its trunk can be seen
 * above the nearer crown, but not its foot.
 */
function growsOutOf(plant, nearerPlant) {
  if (nearerPlant[0] === 'bush' || nearerPlant[2] < plant[2]) return false;
  const crown = crownOf(plant), nearerCrown = crownOf(nearerPlant), top = nearerCrown.y - nearerCrown.radiusY;
  const dx = Math.abs(crown.x - nearerCrown.x), bothPalms = plant[0] === 'palm' && nearerPlant[0] === 'palm';
  if (plant[0] !== 'bush' && dx < (bothPalms ? 42 : 28) && nearerPlant[2] - plant[2] < 100) return true;
  const sitsOnTop = crown.y + crown.radiusY < top + 30, footIsHidden = plant[2] > top - 8 && plant[2] < nearerCrown.y + nearerCrown.radiusY;
  return dx < nearerCrown.radiusX * .6 && sitsOnTop && footIsHidden;
}
const isBeach = y => y > 1010;
/** Moves the plants of a thicket as little as needed, so that none seems to grow out of another one. Drops those without room. */
function spreadPlants(plants, otherPlants, clearingItemId) {
  const steps = Array.from({length: 17}, (_, i) => i * 8 - 64), spread = [];
  const moves = steps.flatMap(dx => steps.map(dy => [dx, dy])).sort((a, b) => Math.hypot(...a) - Math.hypot(...b));
  for (const [kind, x, y, scale] of [...plants].sort((a, b) => b[2] - a[2])) {
    const fits = ([newX, newY]) => {
      if (isBeach(newY) !== isBeach(y) || (isBeach(y) && newY < y - 30)) return false;  // it would stand alone on the meadow
      const plant = [kind, newX, newY, scale];
      return !hidesEarlierItem(kind, newX, newY, clearingItemId) &&
        ![...otherPlants, ...spread].some(other => growsOutOf(plant, other) || growsOutOf(other, plant));
    };
    const place = moves.map(([dx, dy]) => [x + dx, y + dy]).find(fits);
    if (place) spread.push([kind, ...place, scale]);
  }
  return spread.reverse();
}
/**
 * Colours the trees of a thicket. Trees that touch differ, because they would merge otherwise. A few are peach-coloured.
 * None of them blossoms, so that the player's own trees stand out.
 */
function colourTrees(plants, otherPlants) {
  const coloured = otherPlants.filter(([kind]) => kind.startsWith('tree'));
  return plants.flatMap(([kind, x, y, scale]) => {
    if (kind !== 'tree') return [[kind, x, y, scale]];
    const crown = crownOf([kind, x, y, scale]);
    const touches = other => {
      const otherCrown = crownOf(other);
      return Math.hypot(otherCrown.x - crown.x, otherCrown.y - crown.y) < (otherCrown.radiusX + crown.radiusX) * 1.05;
    };
    const taken = coloured.filter(touches).map(([otherKind]) => otherKind);
    const choice = [...((x * 7 + y * 13) % 16 ? [] : ['tree-peach']), 'tree', 'tree-lime', 'tree-teal', 'tree-peach'].find(colour => !taken.includes(colour));
    if (!choice) return [];  // it touches trees of all colours, so there is hardly room for it
    coloured.push([choice, x, y, scale]);
    return [coloured.at(-1)];
  });
}
/** The plants that cover an area until the player clears it: rows in an ellipse. */
function growThicket({item: clearingItemId, at: [x, y], size: [radiusX, radiusY]}, otherThickets) {
  const random = draw.random(clearingItemId * 7717), rowsOfPlants = [];
  const rows = Math.max(2, Math.round(radiusY / 31));
  for (let row = 0; row <= rows; row++) {
    const dy = -1 + 2 * row / rows, halfWidth = radiusX * Math.sqrt(Math.max(.12, 1 - dy * dy * .8)), count = Math.round(halfWidth * 2 / 72) + 1;
    for (let i = 0; i < count; i++) {
      const plantX = Math.round(x - halfWidth + (i + .5 * (row % 2)) * halfWidth * 2 / Math.max(1, count - .5) + random() * 16 - 8),
            plantY = Math.round(y + dy * radiusY + random() * 12 - 6), dice = random();
      const wantedKind = isBeach(plantY) ? (dice < .65 ? 'palm' : 'bush') : dice < .12 ? 'palm' : dice < .74 ? 'tree' : 'bush';
      const kind = hidesEarlierItem(wantedKind, plantX, plantY, clearingItemId) ? 'bush' : wantedKind;
      const scale = +(.82 + random() * .36).toFixed(2) * (random() < .5 ? -1 : 1);
      if (kind === 'bush' && hidesEarlierItem(kind, plantX, plantY, clearingItemId)) continue;
      rowsOfPlants.push([kind, plantX, plantY, scale]);
    }
  }
  const playersTrees = resort.items.filter(({id, kind}) => id < clearingItemId && (kind === 'tree' || kind === 'palm'))
    .flatMap(({kind, at}) => at.map(([treeX, treeY]) => [kind, treeX, treeY, 1.15]));  // they are taller than wild ones
  const otherPlants = [...resort.scenery, ...otherThickets.flatMap(thicket => thicket.plants)];
  const plants = spreadPlants(rowsOfPlants, [...otherPlants, ...playersTrees], clearingItemId);
  const visible = plants.reduceRight((nearer, plant) => (isHidden(plant, [...nearer, ...playersTrees]) ? nearer : [plant, ...nearer]), []);
  return {clearingItemId, plants: colourTrees(visible, otherPlants)};
}
const thickets = [];
for (const thicket of resort.thickets) thickets.push(growThicket(thicket, thickets));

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
  for (const thicket of thickets)
    if (!styleOf(itemById(thicket.clearingItemId))) placed.push(...thicket.plants);
  const layerOf = sprite => !sprites[sprite].flat ? 2 : isGround(sprite) ? 0 : 1;
  return placed.sort(([spriteA, , yA], [spriteB, , yB]) => layerOf(spriteA) - layerOf(spriteB) || yA - yB);
}

function drawIsland(placed, comment) {
  const used = [...new Set(placed.map(([name]) => name))];
  const useSprite = ([name, x, y, scale = 1]) =>
    `<use href="#${name}" transform="translate(${x} ${y})${scale === 1 ? '' : ` scale(${scale} ${Math.abs(scale)})`}"/>`;
  return [
    `<svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH}" height="${HEIGHT}" viewBox="0 0 ${WIDTH} ${HEIGHT}">`,
    `<!-- ${comment} Generated by tools/art/resort/generate.js. The group "placed" shows the pictures defined above it, back to front. -->`,
    `<defs>${gradientsFor(sprites.bg.body + used.map(name => sprites[name].body).join(''))}`,
    ...used.map(name => `<g id="${name}">${sprites[name].body}</g>`),
    '</defs>',
    `<g id="bg">${sprites.bg.body}</g>`,
    '<g id="placed">',
    ...placed.map(useSprite),
    '</g>',
    '</svg>\n'
  ].join('\n');
}

/** The content of resort.json, in metres. A metre is 45 units of the drawing, y points up (except in `box`), and
 *  the origin is at 200, 1350 in the drawing. */
function layout() {
  const toMetres = (x, y) => ({x: +((x - 200) / 45).toFixed(3), y: +((1350 - y) / 45).toFixed(3)});
  const mean = (positions, axis) => positions.reduce((sum, position) => sum + position[axis], 0) / positions.length;
  const part = (item, [x, y], i) => {
    const {flat, box} = sprites[spriteOf(item, i, 1)];
    return {picture: `item${item.art || item.id}_${item.use ? item.use[i] : 1}`, ...toMetres(x, y), layer: item.kind === 'ground' ? 'ground' : flat ? 'flat' : 'upright', box: box.map(value => +(value / 45).toFixed(3))};
  };
  return {
    items: resort.items.map(item => ({id: item.id, name: item.name, worn: item.worn, text: `Mission${item.text || item.id}`, icon: `ic_mission${item.icon || item.id}`, comes: item.comes || 'falls', preview: `item${item.preview || item.id}_1`, ...toMetres(mean(item.at, 0), mean(item.at, 1)), parts: item.at.map((position, i) => part(item, position, i))})),
    trees: thickets.map(({clearingItemId, plants}) => ({item: clearingItemId, plants: plants.map(([sprite, x, y, scale]) => ({sprite, ...toMetres(x, y), scale: Math.abs(scale), mirrored: scale < 0}))})),
    scenery: resort.scenery.map(([sprite, x, y]) => ({sprite, ...toMetres(x, y)})),
    downloads: Object.entries(resort.downloads).map(([pack, [x, y]]) => ({pack: +pack, ...toMetres(x, y)}))
  };
}

/** An area of the land, as plain SVG. */
const landAreaToSvg = (x, y, width, height) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="${x} ${y} ${width} ${height}"><defs>${gradientsFor(sprites.bg.body)}</defs>${sprites.bg.body}</svg>`;

module.exports = {sheet, layout, landAreaToSvg};

if (require.main === module) {
  if (!process.argv[2]) {
    console.error('Usage: node tools/art/resort/generate.js FOLDER');
    process.exit(1);
  }
  const out = path.resolve(process.argv[2]), write = (name, svg) => fs.writeFileSync(path.join(out, name), svg);
  // An item that `sample` doesn't list has the style of the one before it.
  const sampleStyleOf = id => resort.sample[id] || sampleStyleOf(id - 1);
  write('resort.svg', drawIsland(placedSprites(item => sampleStyleOf(item.id)), 'The decorated island, one style per area.'));
  write('resort-start.svg', drawIsland(placedSprites(() => 0), 'The island of a new player.'));
}
