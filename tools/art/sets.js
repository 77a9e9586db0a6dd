// What the game loads together lies together. A row: the set (it has a list of its own and could be downloaded alone),
// the pages within it, the sheets.
const restaurants = ['donut', 'breakfast', 'burger', 'seafood', 'cakes', 'grill', 'bbq', 'chicken', 'pizza'];

const rows = [
  ['common', 'kit', /^(ui|level\/parts|motion\/parts|inline\/(shared|heads))$/],
  ['common', 'outfits', /^figures\/chef-\d$/],
  ['common', 'figures', /^figures\//],
  ['screens', '', /^(inline\/)?screens\b/],
  ['hub', '', /^(inline\/)?hub\b/],
  ['more', '', /^(inline\/)?more\b/],
  ...[...restaurants, 'map1', 'map2', 'map3', 'resort'].map(name => [name, '', new RegExp(`^(inline/)?${name}\\b`)]),
];

function placeOf(sheet) {
  const row = rows.find(([, , pattern]) => pattern.test(sheet));
  if (!row) throw new Error(`no set holds ${sheet}: name it in tools/art/sets.js`);
  return { set: row[0], pages: row[1] ? `${row[0]}-${row[1]}` : row[0] };
}

module.exports = { placeOf };
