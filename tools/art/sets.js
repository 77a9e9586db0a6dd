// Groups pictures that the game loads together. A row: the set (it has its own list and can be downloaded on its own), the pages
// within it ($1: the group matched by the pattern), the sheets.
const restaurants = ['donut', 'breakfast', 'burger', 'seafood', 'cakes', 'grill', 'bbq', 'chicken', 'pizza', 'steakhouse', 'mexican'];

const rows = [
  ['common', 'kit', /^(ui|level\/parts|motion\/parts|inline\/(shared|heads))$/],
  ['common', 'figure-$1', /^figures\/(.+)$/],
  ['screens', '', /^(inline\/)?screens\b|^resort\/panel$/],
  ['hub', '', /^(inline\/)?hub\b/],
  ['more', '', /^(inline\/)?more\b/],
  ...[...restaurants, 'map1', 'map2', 'map3', 'resort'].map(name => [name, '', new RegExp(`^(inline/)?${name}\\b`)]),
];

// The resort is downloaded area by area. Its plants, its first items and everything on its screens are shipped with the game.
const areas = [[7, 'resort2'], [20, 'resort3'], [30, 'resort4'], [41, 'resort5'], [55, 'resort6'], [66, 'resort7'], [78, 'resort8'], [89, 'resort9']];
function areaOf(name) {
  const id = Number((/\/item(\d+)_/.exec(name) || [])[1] || 0);
  return areas.filter(([from]) => id >= from).map(([, set]) => set).pop();
}

function placeOf(sheet, name) {
  const area = sheet === 'resort/sprites' && areaOf(name);
  if (area) return { set: area, pages: area };
  const row = rows.find(([, , pattern]) => pattern.test(sheet));
  if (!row) throw new Error(`no set contains ${sheet}: add it to tools/art/sets.js`);
  return { set: row[0], pages: row[1] ? `${row[0]}-${sheet.replace(row[2], row[1])}` : row[0] };
}

module.exports = { placeOf };
