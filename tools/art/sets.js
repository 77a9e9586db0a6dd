// Divides the pictures into sets. Each set has its own list of pictures and its own atlas pages. packs.js lists the
// sets that are downloaded; the others ship with the game.
const restaurants = [
  'donut',
  'breakfast',
  'burger',
  'seafood',
  'cakes',
  'grill',
  'bbq',
  'chicken',
  'pizza',
  'steakhouse',
  'mexican',
];

// [set, page group within the set, pattern]. A sheet belongs to the first row whose pattern matches its name. In page
// groups, $1 stands for what the pattern captures.
// A sheet is a drawing of several pictures: hub/parts is content/art/hub/parts.svg. The sheets in inline/ hold the
// pictures that are drawn within layouts.
const rows = [
  ['common', 'kit', /^(ui|level\/parts|motion\/parts|inline\/(shared|heads))$/],
  ['common', 'figure-$1', /^figures\/(.+)$/],
  ['screens', '', /^(inline\/)?screens\b|^resort\/panel$/],
  ['hub', '', /^(inline\/)?hub\b/],
  ['more', '', /^(inline\/)?more\b/],
  ...[...restaurants, 'map1', 'map2', 'map3', 'resort'].map(name => [name, '', new RegExp(`^(inline/)?${name}\\b`)]),
];

// Each area of the resort but the first has a set for its items: [first item of the area, set]. The items of the
// first are in the set `resort`, like the land and the plants. The picture item7_1_2 belongs to item 7.
const resortAreas = [
  [7, 'resort2'],
  [20, 'resort3'],
  [30, 'resort4'],
  [41, 'resort5'],
  [55, 'resort6'],
  [66, 'resort7'],
  [78, 'resort8'],
  [89, 'resort9'],
];
function findResortAreaSet(pictureName) {
  const item = Number((/\/item(\d+)_/.exec(pictureName) || [])[1] || 0);
  return resortAreas
    .filter(([firstItem]) => item >= firstItem)
    .map(([, set]) => set)
    .pop();
}

// Returns {set, pageGroup}. Only pictures of the same page group share atlas pages.
function findSet(sheet, pictureName) {
  const areaSet = sheet === 'resort/sprites' && findResortAreaSet(pictureName);
  if (areaSet) return { set: areaSet, pageGroup: areaSet };
  const row = rows.find(([, , pattern]) => pattern.test(sheet));
  if (!row) throw new Error(`no set contains the sheet ${sheet}: add it to tools/art/sets.js`);
  const [set, group, pattern] = row;
  return { set, pageGroup: group ? `${set}-${sheet.replace(pattern, group)}` : set };
}

module.exports = { findSet };
