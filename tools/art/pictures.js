// All pictures of the game: those of the sheets, the figures in their own colours, the tiles of the maps, and what the
// layouts draw by themselves.
const fs = require('fs');
const path = require('path');
const { figures } = require('./figures.js');
const { maps, mapTiles, toCanvas } = require('./maps.js');
const { landPiece } = require('./resort/generate.js');
const { isSheet, root, sprites } = require('./render.js');

function* sheetPictures(sheet, file, source) {
  const standsInPlace = /(room|bars)$/.test(sheet);
  for (const { id, at, panel, slice, fine, draw } of sprites(file, source))
    if (sheet !== 'resort/sprites' || id !== 'bg') yield { sheet, name: `${sheet}/${id}`, draw, how: { fine }, panel, slice, place: standsInPlace ? toCanvas(at) : undefined };
}

// The resort's land, in tiles as those of the maps.
function* landTiles() {
  for (let i = 0; i < 4; i++) {
    const window = [i % 2 * 1280, (i >> 1) * 720, 1280, 720];
    yield { sheet: 'resort/land', name: `resort/land/land-${i + 1}`, draw: (...piece) => landPiece(piece), how: { window, scale: 1.5 }, place: [window[0] - 1280, 720 - window[1]] };
  }
}

// A figure as a sheet: each bone that is not shared with all others, and each face.
function* figurePictures(name) {
  const { bones } = figures().find(figure => figure.name === name), own = bones.filter(bone => bone.fill !== undefined);
  const groups = own.flatMap(({ id, drawing, fill, faces = { [id]: drawing } }) =>
    Object.entries(faces).map(([word, shown]) => [word === id ? id : `face-${word}`, shown, fill]));
  const source = groups.map(([id, drawing, fill]) => `<g id="${id}"><use href="../${drawing}" data-fill="${fill}"/></g>`).join('');
  yield* sheetPictures(`figures/${name}`, path.join(root, `figures/${name}.svg`), `<svg xmlns="http://www.w3.org/2000/svg">${source}</svg>`);
}

// What can be drawn independently: [kind, name, file], those that take longest first. `inline` is the folder of the sheets
// that the layouts leave behind.
function sources(inline) {
  const sheets = fs.readdirSync(root, { recursive: true }).filter(file => isSheet(file) && !/^(chef|customer)\.svg$/.test(file)).sort();
  const own = fs.existsSync(inline) ? fs.readdirSync(inline).filter(file => file.endsWith('.svg')).sort() : [];
  return [['land', 'resort'], ...[...maps].reverse().map(map => ['map', map]),
    ...['resort/sprites.svg', ...sheets].map(file => ['sheet', file.replace('.svg', ''), path.join(root, file)]),
    ...own.map(file => ['sheet', `inline/${file.replace('.svg', '')}`, path.join(inline, file)]),
    ...figures().map(({ name }) => ['figure', name])];
}

// Everything a source may be drawn from: itself, the sheets it refers to, theirs, and what all figures are made of.
const always = ['chef.svg', 'customer.svg', 'rig.json', 'hub/outfits.json', 'screens/parts.svg', 'hub/parts.svg', 'resort/items.json',
  'resort/styles.json'];
function filesOf([kind, name, file]) {
  const found = new Set();
  const add = one => {
    if (found.has(one) || !fs.existsSync(one)) return;
    found.add(one);
    for (const [, other] of fs.readFileSync(one, 'utf8').matchAll(/href="([^"#]+\.svg)/g)) add(path.resolve(path.dirname(one), other));
  };
  [...always.map(one => path.join(root, one)), kind === 'map' ? path.join(root, name, 'map.svg') : file].filter(Boolean).forEach(add);
  return [...found].sort();
}

const kinds = { map: mapTiles, land: landTiles, sheet: sheetPictures, figure: figurePictures };
const picturesOf = ([kind, ...what]) => kinds[kind](...what);

module.exports = { sources, filesOf, picturesOf };
