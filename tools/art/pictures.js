// All pictures of the game: the sprites of the sheets, the figures in their own colours, the tiles of the maps and
// of the resort's land, and the pictures drawn within the layouts. A picture is {sheet, name, toSvg, options, panel,
// slice}: toSvg and options are the arguments of renderSprite(), panel and slice come from readSprites().
const fs = require('fs');
const path = require('path');
const { figures } = require('./figures.js');
const { maps, mapTiles } = require('./maps.js');
const { landAreaToSvg } = require('./resort/generate.js');
const { artFolder, isSheet, readSprites } = require('./render.js');

function* sheetPictures(sheet, file, source) {
  for (const { id, panel, slice, scale, toSvg } of readSprites(file, source))
    if (`${sheet}/${id}` !== 'resort/sprites/bg')
      yield { sheet, name: `${sheet}/${id}`, toSvg, options: { scale }, panel, slice };
}

// The resort's land (the sprite `bg`), in tiles like those of the maps. It measures 2560 x 1440.
function* landTiles() {
  for (let i = 0; i < 4; i++) {
    const [left, top] = [(i % 2) * 1280, (i >> 1) * 720];
    const area = [left, top, 1280, 720];
    yield {
      sheet: 'resort/land',
      name: `resort/land/land-${i + 1}`,
      toSvg: landAreaToSvg,
      options: { area, scale: 1.5 },
    };
  }
}

// The pictures of a figure: its faces and all other bones with `fill`. Bones without `fill` look the same for all
// figures. Generates a sheet with the pictures, which is never written to a file.
function* figurePictures(name) {
  const { bones } = figures().find(figure => figure.name === name);
  const ownBones = bones.filter(bone => bone.fill !== undefined);
  const groups = ownBones.flatMap(({ id, drawing, fill, faces, back }) =>
    faces
      ? Object.entries(faces).map(([face, faceDrawing]) => [`face-${face}`, faceDrawing, fill])
      : [[id, drawing, fill], ...(back ? [[`${id}-back`, back, fill]] : [])],
  );
  const source = groups
    .map(([id, drawing, fill]) => `<g id="${id}"><use href="../${drawing}" data-fill="${fill}"/></g>`)
    .join('');
  yield* sheetPictures(
    `figures/${name}`,
    path.join(artFolder, `figures/${name}.svg`),
    `<svg xmlns="http://www.w3.org/2000/svg">${source}</svg>`,
  );
}

// The sources of all pictures: [kind, name], for sheets [kind, name, file]. The slowest come first. Each can be
// drawn on its own. `inlineFolder` holds the sheets of the pictures drawn within the layouts. chef.svg and
// customer.svg are left out, because figurePictures() draws them in the colours of each figure. resort/sprites.svg
// isn't on disk, so it is listed by name: render.js generates it.
function sources(inlineFolder) {
  const sheets = fs
    .readdirSync(artFolder, { recursive: true })
    .filter(file => isSheet(file) && !/^(chef|customer)\.svg$/.test(file))
    .sort();
  const inlineFiles = fs.existsSync(inlineFolder) ? fs.readdirSync(inlineFolder) : [];
  const inlineSheets = inlineFiles.filter(file => file.endsWith('.svg')).sort();
  return [
    ['land', 'resort'],
    ...[...maps].reverse().map(map => ['map', map]),
    ...['resort/sprites.svg', ...sheets].map(file => ['sheet', file.replace('.svg', ''), path.join(artFolder, file)]),
    ...inlineSheets.map(file => ['sheet', `inline/${file.replace('.svg', '')}`, path.join(inlineFolder, file)]),
    ...figures().map(({ name }) => ['figure', name]),
  ];
}

// All files that a source depends on: its own file, the sheets that this file uses directly or indirectly, and some
// common files that any source may use.
const commonFiles = [
  'chef.svg',
  'customer.svg',
  'rig.json',
  'hub/outfits.json',
  'screens/parts.svg',
  'hub/parts.svg',
  'resort/items.json',
  'resort/styles.json',
  'motion/parts.svg',
];
function filesOf([kind, name, file]) {
  const found = new Set();
  const addWithReferences = filePath => {
    if (found.has(filePath) || !fs.existsSync(filePath)) return;
    found.add(filePath);
    for (const [, reference] of fs.readFileSync(filePath, 'utf8').matchAll(/href="([^"#]+\.svg)/g))
      addWithReferences(path.resolve(path.dirname(filePath), reference));
  };
  for (const common of commonFiles) addWithReferences(path.join(artFolder, common));
  if (kind === 'map') addWithReferences(path.join(artFolder, name, 'map.svg'));
  else if (file) addWithReferences(file);
  return [...found].sort();
}

const generators = { map: mapTiles, land: landTiles, sheet: sheetPictures, figure: figurePictures };
const picturesOf = ([kind, ...args]) => generators[kind](...args);

module.exports = { sources, filesOf, picturesOf };
