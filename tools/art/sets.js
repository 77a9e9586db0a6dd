// Divides the pictures into sets. Each set has its own list of pictures and its own atlas pages, and can be
// downloaded on its own.
const restaurants = ['donut', 'breakfast', 'burger', 'seafood', 'cakes', 'grill', 'bbq', 'chicken', 'pizza', 'steakhouse', 'mexican'];

// [set, group of pages within the set ($1 is what the pattern captures), names of sheets]. The first match counts.
// A sheet is a file with several drawings, such as hub/parts. Sheets in inline/ hold what is drawn within layouts.
const rows = [
  ['common', 'kit', /^(ui|level\/parts|motion\/parts|inline\/(shared|heads))$/],
  ['common', 'figure-$1', /^figures\/(.+)$/],
  ['screens', '', /^(inline\/)?screens\b|^resort\/panel$/],
  ['hub', '', /^(inline\/)?hub\b/],
  ['more', '', /^(inline\/)?more\b/],
  ...[...restaurants, 'map1', 'map2', 'map3', 'resort'].map(name => [name, '', new RegExp(`^(inline/)?${name}\\b`)]),
];

// The resort is downloaded area by area: [first piece of the area, set]. Its plants, its first six pieces and
// everything on its screens are shipped with the game. The picture item7_1_2 belongs to piece 7.
const resortAreas = [[7, 'resort2'], [20, 'resort3'], [30, 'resort4'], [41, 'resort5'], [55, 'resort6'], [66, 'resort7'], [78, 'resort8'], [89, 'resort9']];
function resortAreaOf(pictureName) {
  const piece = Number((/\/item(\d+)_/.exec(pictureName) || [])[1] || 0);
  return resortAreas.filter(([firstPiece]) => piece >= firstPiece).map(([, set]) => set).pop();
}

// Returns {set, pageGroup}. Only pictures of the same page group share atlas pages.
function findSet(sheet, pictureName) {
  const area = sheet === 'resort/sprites' && resortAreaOf(pictureName);
  if (area) return { set: area, pageGroup: area };
  const row = rows.find(([, , pattern]) => pattern.test(sheet));
  if (!row) throw new Error(`no set contains the sheet ${sheet}: add it to tools/art/sets.js`);
  const [set, group, pattern] = row;
  return { set, pageGroup: group ? `${set}-${sheet.replace(pattern, group)}` : set };
}

module.exports = { findSet };
