// All pictures of the game: those of the sheets, the figures in their own colours, the tiles of the maps, and what the
// layouts draw by themselves.
const fs = require('fs');
const path = require('path');
const { figures } = require('./figures.js');
const { compose, elements, isSheet, numbers, root, sprites, text } = require('./render.js');

const maps = ['map1', 'map2', 'map3'];
const tile = { width: 1024, height: 720, scale: 1.5 };
const layers = { back: ['sky', 'hills'], land: ['ground', 'water', 'road', 'scenery', 'bridge-rails'] };

// A map is one long landscape. Its still layers become tiles; "map1/map/back-1" lies behind the clouds, "land-1" before.
function* mapTiles(map) {
  const svg = compose(path.join(root, map, 'map.svg')), width = Number(svg.getAttribute('width'));
  for (const [layer, names] of Object.entries(layers)) {
    const still = svg.cloneNode(true);
    for (const group of elements(still))
      if (group.tagName === 'g' && !names.includes(group.getAttribute('id'))) still.removeChild(group);
    const inside = text(still).replace(/^<svg[^>]*>|<\/svg>$/g, '');
    const draw = (...window) => `<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="${window[2]}" height="${window[3]}" viewBox="${window.join(' ')}">${inside}</svg>`;
    for (let i = 0; i * tile.width < width; i++) {
      const window = [i * tile.width, 0, Math.min(tile.width, width - i * tile.width), tile.height];
      yield { sheet: `${map}/map`, name: `${map}/map/${layer}-${i + 1}`, draw, how: { window, scale: tile.scale }, anchor: [0, 0], place: toCanvas(window) };
    }
  }
}

const toCanvas = ([x, y]) => [x - 640, 360 - y];

function* sheetPictures(sheet, file, source) {
  const standsInPlace = /(room|bars)$/.test(sheet);
  for (const { id, at, panel, slice, draw } of sprites(file, source))
    yield { sheet, name: `${sheet}/${id}`, draw, how: { soft: id === 'vignette' }, panel, slice, place: standsInPlace ? toCanvas(at) : undefined };
}

// A figure as a sheet: each bone that is not shared with all others, and each face.
function* figurePictures(name) {
  const { bones } = figures().find(figure => figure.name === name), own = bones.filter(bone => bone.fill !== undefined);
  const groups = own.flatMap(({ id, drawing, fill, faces }) => (faces ? Object.entries(faces).map(([word, face]) => [`face-${word}`, face, fill]) : [[id, drawing, fill]]));
  const source = groups.map(([id, drawing, fill]) => `<g id="${id}"><use href="../${drawing}" data-fill="${fill}"/></g>`).join('');
  yield* sheetPictures(`figures/${name}`, path.join(root, `figures/${name}.svg`), `<svg xmlns="http://www.w3.org/2000/svg">${source}</svg>`);
}

// What can be drawn independently: [kind, name, file], those that take longest first. `inline` is the folder of the sheets
// that the layouts leave behind.
function sources(inline) {
  const sheets = fs.readdirSync(root, { recursive: true }).filter(file => isSheet(file) && !/^(chef|customer)\.svg$/.test(file)).sort();
  const own = fs.existsSync(inline) ? fs.readdirSync(inline).filter(file => file.endsWith('.svg')).sort() : [];
  return [...[...maps].reverse().map(map => ['map', map]),
    ...['resort/sprites.svg', ...sheets].map(file => ['sheet', file.replace('.svg', ''), path.join(root, file)]),
    ...own.map(file => ['sheet', `inline/${file.replace('.svg', '')}`, path.join(inline, file)]),
    ...figures().map(({ name }) => ['figure', name])];
}

// Everything a source may be drawn from: itself, the sheets it refers to, theirs, and what all figures are made of.
const always = ['chef.svg', 'customer.svg', 'rig.json', 'hub/outfits.json', 'screens/parts.svg', 'hub/parts.svg', 'resort/items.json', 'resort/styles.json'];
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

const kinds = { map: mapTiles, sheet: sheetPictures, figure: figurePictures };
const picturesOf = ([kind, ...what]) => kinds[kind](...what);

module.exports = { sources, filesOf, picturesOf };
