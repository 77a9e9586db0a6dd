'use strict';
// Places the trees, palms and bushes of the thickets. A thicket covers an area of the resort until the player clears
// it.
const draw = require('./draw');
const resort = require('../../../content/art/resort/items.json');

/** The area of a plant that hides what is behind it. */
const crownBoxes = { tree: [-45, -118, 45, -36], palm: [-60, -142, 60, -78], bush: [-29, -40, 29, 6] };
/** Whether a plant would hide too much of an item that the player builds before clearing the plant away. */
function hidesEarlierItem(kind, x, y, earlierItems) {
  const [left, top, right, bottom] = crownBoxes[kind];
  return earlierItems.some(({ x: itemX, y: itemY, box: [itemLeft, itemTop, itemRight, itemBottom] }) => {
    const overlapWidth = Math.min(x + right, itemX + itemRight) - Math.max(x + left, itemX + itemLeft);
    const overlapHeight = Math.min(y + bottom, itemY + itemBottom) - Math.max(y + top, itemY + itemTop);
    return (
      itemY < y &&
      overlapWidth > 0 &&
      overlapHeight > 0 &&
      overlapWidth * overlapHeight > 0.12 * (itemRight - itemLeft) * (itemBottom - itemTop)
    );
  });
}
/** The ellipse that the crown of a plant fills. */
function crownOf([kind, x, y, scale = 1]) {
  const [left, top, right, bottom] = crownBoxes[kind.split('-')[0]].map(value => value * Math.abs(scale));
  const lean = kind === 'palm' ? 12 * scale : 0;
  return { x: x + lean, y: y + (top + bottom) / 2, radiusX: (right - left) / 2, radiusY: (bottom - top) / 2 };
}
/** Whether nearer plants hide a plant, or all but an edge that would peep out. */
function isHidden(plant, otherPlants) {
  const { x, y, radiusX, radiusY } = crownOf(plant);
  const steps = [-0.8, -0.4, 0, 0.4, 0.8];
  const nearerCrowns = [...otherPlants, ...resort.scenery].filter(([, , footY]) => footY > plant[2]).map(crownOf);
  const hides = (crown, pointX, pointY) =>
    Math.hypot((pointX - crown.x) / crown.radiusX, (pointY - crown.y) / crown.radiusY) < 1;
  const points = steps.flatMap(dx => steps.map(dy => [dx, dy])).filter(([dx, dy]) => Math.hypot(dx, dy) < 1);
  const hidden = points.filter(([dx, dy]) =>
    nearerCrowns.some(crown => hides(crown, x + dx * radiusX, y + dy * radiusY)),
  );
  // A bush has no trunk that shows what it is, and a palm's is thin.
  return hidden.length > (plant[0] === 'tree' ? 0.75 : 0.45) * points.length;
}
/**
 * Whether a plant would seem to grow out of a nearer one, because they stand in one line or because its trunk can be
 * seen above the nearer crown, but not its foot.
 */
function growsOutOf(plant, nearerPlant) {
  if (nearerPlant[0] === 'bush' || nearerPlant[2] < plant[2]) return false;
  const crown = crownOf(plant);
  const nearerCrown = crownOf(nearerPlant);
  const top = nearerCrown.y - nearerCrown.radiusY;
  const dx = Math.abs(crown.x - nearerCrown.x);
  const bothPalms = plant[0] === 'palm' && nearerPlant[0] === 'palm';
  if (plant[0] !== 'bush' && dx < (bothPalms ? 42 : 28) && nearerPlant[2] - plant[2] < 100) return true;
  const sitsOnTop = crown.y + crown.radiusY < top + 30;
  const footIsHidden = plant[2] > top - 8 && plant[2] < nearerCrown.y + nearerCrown.radiusY;
  return dx < nearerCrown.radiusX * 0.6 && sitsOnTop && footIsHidden;
}
const isBeach = y => y > 1010;
/**
 * Moves the plants of a thicket as little as needed, so that none seems to grow out of another one. Drops those without
 * room.
 */
function spreadPlants(plants, otherPlants, earlierItems) {
  const steps = Array.from({ length: 17 }, (_, i) => i * 8 - 64);
  const spread = [];
  const moves = steps.flatMap(dx => steps.map(dy => [dx, dy])).sort((a, b) => Math.hypot(...a) - Math.hypot(...b));
  for (const [kind, x, y, scale] of [...plants].sort((a, b) => b[2] - a[2])) {
    const fits = ([newX, newY]) => {
      // It would stand alone on the meadow.
      if (isBeach(newY) !== isBeach(y) || (isBeach(y) && newY < y - 30)) return false;
      if (newY < 130) return false; // it would stand in the sea, and the screen would cut off its top
      const plant = [kind, newX, newY, scale];
      return (
        !hidesEarlierItem(kind, newX, newY, earlierItems) &&
        ![...otherPlants, ...spread].some(other => growsOutOf(plant, other) || growsOutOf(other, plant))
      );
    };
    const place = moves.map(([dx, dy]) => [x + dx, y + dy]).find(fits);
    if (place) spread.push([kind, ...place, scale]);
  }
  return spread.reverse();
}
/**
 * Colours the trees of a thicket. Trees that touch differ, because they would merge otherwise. A few are
 * peach-coloured. None of them blossoms, so that the player's own trees stand out.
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
    const choice = [
      ...((x * 7 + y * 13) % 16 ? [] : ['tree-peach']),
      'tree',
      'tree-lime',
      'tree-teal',
      'tree-peach',
    ].find(colour => !taken.includes(colour));
    if (!choice) return []; // it touches trees of all colours, so there is hardly room for it
    coloured.push([choice, x, y, scale]);
    return [coloured.at(-1)];
  });
}
/** The plants of a thicket: rows in an ellipse. Clearing it is the mission of the item `clearingItemId`. */
function growThicket({ item: clearingItemId, at: [x, y], size: [radiusX, radiusY] }, otherThickets, placedItems) {
  const random = draw.random(clearingItemId * 7717);
  const rowsOfPlants = [];
  const earlierItems = placedItems.filter(({ id }) => id < clearingItemId);
  const rows = Math.max(2, Math.round(radiusY / 31));
  for (let row = 0; row <= rows; row++) {
    const dy = -1 + (2 * row) / rows;
    const halfWidth = radiusX * Math.sqrt(Math.max(0.12, 1 - dy * dy * 0.8));
    const count = Math.round((halfWidth * 2) / 72) + 1;
    for (let i = 0; i < count; i++) {
      const plantX = Math.round(
        x - halfWidth + ((i + 0.5 * (row % 2)) * halfWidth * 2) / Math.max(1, count - 0.5) + random() * 16 - 8,
      );
      const plantY = Math.round(y + dy * radiusY + random() * 12 - 6);
      const dice = random();
      let wantedKind = 'bush';
      if (dice < (isBeach(plantY) ? 0.65 : 0.12)) wantedKind = 'palm';
      else if (dice < 0.74 && !isBeach(plantY)) wantedKind = 'tree';
      const kind = hidesEarlierItem(wantedKind, plantX, plantY, earlierItems) ? 'bush' : wantedKind;
      const scale = +(0.82 + random() * 0.36).toFixed(2) * (random() < 0.5 ? -1 : 1);
      if (kind === 'bush' && hidesEarlierItem(kind, plantX, plantY, earlierItems)) continue;
      rowsOfPlants.push([kind, plantX, plantY, scale]);
    }
  }
  const playersTrees = earlierItems
    .filter(({ kind }) => kind === 'tree' || kind === 'palm')
    .map(({ kind, x: treeX, y: treeY }) => [kind, treeX, treeY, 1.15]); // they are taller than wild ones
  const otherPlants = [...resort.scenery, ...otherThickets.flatMap(thicket => thicket.plants)];
  const plants = spreadPlants(rowsOfPlants, [...otherPlants, ...playersTrees], earlierItems);
  const visible = plants.reduceRight(
    (nearer, plant) => (isHidden(plant, [...nearer, ...playersTrees]) ? nearer : [plant, ...nearer]),
    [],
  );
  return { clearingItemId, plants: colourTrees(visible, otherPlants) };
}

/** placedItems lists the upright parts of what the player builds: {id, kind, x, y, box}. */
module.exports = function growThickets(placedItems) {
  const thickets = [];
  for (const thicket of resort.thickets) thickets.push(growThicket(thicket, thickets, placedItems));
  return thickets;
};
