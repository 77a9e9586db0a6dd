// All pictures of the game: the sprites of the sheets, the figures in their own colours, the tiles of the maps, and the pictures
// drawn within the layouts.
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

// The resort's land, in tiles like those of the maps.
function* landTiles() {
  for (let i = 0; i < 4; i++) {
    const window = [i % 2 * 1280, (i >> 1) * 720, 1280, 720];
    yield { sheet: 'resort/land', name: `resort/land/land-${i + 1}`, draw: (...piece) => landPiece(piece), how: { window, scale: 1.5 }, place: [window[0] - 1280, 720 - window[1]] };
  }
}

// A figure as a sheet, with its faces and every bone that it doesn't share with all other figures.
function* figurePictures(name) {
  const { bones } = figures().find(figure => figure.name === name), own = bones.filter(bone => bone.fill !== undefined);
  const groups = own.flatMap(({ id, drawing, fill, faces = { [id]: drawing } }) =>
    Object.entries(faces).map(([word, shown]) => [word === id ? id : `face-${word}`, shown, fill]));
  const source = groups.map(([id, drawing, fill]) => `<g id="${id}"><use href="../${drawing}" data-fill="${fill}"/></g>`).join('');
  yield* sheetPictures(`figures/${name}`, path.join(root, `figures/${name}.svg`), `<svg xmlns="http://www.w3.org/2000/svg">${source}</svg>`);
}

// The sources, which can be drawn independently of each other: [kind, name, file], the slowest first. `inline` is the folder
// with the sheets of pictures drawn within the layouts.
function sources(inline) {
  const sheets = fs.readdirSync(root, { recursive: true }).filter(file => isSheet(file) && !/^(chef|customer)\.svg$/.test(file)).sort();
  const inlineSheets = fs.existsSync(inline) ? fs.readdirSync(inline).filter(file => file.endsWith('.svg')).sort() : [];
  return [['land', 'resort'], ...[...maps].reverse().map(map => ['map', map]),
    ...['resort/sprites.svg', ...sheets].map(file => ['sheet', file.replace('.svg', ''), path.join(root, file)]),
    ...inlineSheets.map(file => ['sheet', `inline/${file.replace('.svg', '')}`, path.join(inline, file)]),
    ...figures().map(({ name }) => ['figure', name])];
}

// All files that a source depends on: itself, the sheets it refers to directly or indirectly, and the parts of the figures.
const commonFiles = ['chef.svg', 'customer.svg', 'rig.json', 'hub/outfits.json', 'screens/parts.svg', 'hub/parts.svg', 'resort/items.json',
  'resort/styles.json'];
function filesOf([kind, name, file]) {
  const found = new Set();
  const add = filePath => {
    if (found.has(filePath) || !fs.existsSync(filePath)) return;
    found.add(filePath);
    for (const [, reference] of fs.readFileSync(filePath, 'utf8').matchAll(/href="([^"#]+\.svg)/g)) add(path.resolve(path.dirname(filePath), reference));
  };
  [...commonFiles.map(filePath => path.join(root, filePath)), kind === 'map' ? path.join(root, name, 'map.svg') : file].filter(Boolean).forEach(add);
  return [...found].sort();
}

const kinds = { map: mapTiles, land: landTiles, sheet: sheetPictures, figure: figurePictures };
const picturesOf = ([kind, ...args]) => kinds[kind](...args);

module.exports = { sources, filesOf, picturesOf };
