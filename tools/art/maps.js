// The maps: their static layers as tiles, and the positions of everything else.
const fs = require('fs');
const path = require('path');
const { compose, elements, make, numbers, parse, read, root, text } = require('./render.js');

const maps = ['map1', 'map2', 'map3'];
const tile = { width: 1024, height: 720, scale: 1.5 };
const staticLayers = { back: ['sky', 'hills'], land: ['ground', 'water', 'road', 'scenery', 'bridge-rails'] };
const movingLayers = ['clouds', 'moving'];
// Lists of nodes.json whose elements all move in the same way: [their layer, their name there].
const uniformLists = { skyLanterns: ['clouds', 'sky-lantern'], lanterns: ['moving', 'lantern'], boats: ['moving', 'boat'] };

const toCanvas = ([x, y]) => [x - 640, 360 - y].map(value => Math.round(value * 10) / 10);

// "map1/map/back-1" is behind the clouds, "land-1" in front of them.
function* mapTiles(map) {
  const svg = compose(path.join(root, map, 'map.svg')), width = Number(svg.getAttribute('width'));
  for (const [layer, names] of Object.entries(staticLayers)) {
    const copy = svg.cloneNode(true);
    for (const group of elements(copy))
      if (group.tagName === 'g' && !names.includes(group.getAttribute('id'))) copy.removeChild(group);
    const inside = text(copy).replace(/^<svg[^>]*>|<\/svg>$/g, '');
    const draw = (...window) => text(make('svg', `width="${window[2]}" height="${window[3]}" viewBox="${window.join(' ')}"`)).replace(/\/>$/, `>${inside}</svg>`);
    for (let i = 0; i * tile.width < width; i++) {
      const window = [i * tile.width, 0, Math.min(tile.width, width - i * tile.width), tile.height];
      yield { sheet: `${map}/map`, name: `${map}/map/${layer}-${i + 1}`, draw, how: { window, scale: tile.scale }, place: toCanvas(window) };
    }
  }
}

// The content of nodes.json and, as `clouds` and `moving`, everything on the map that it does not list:
// [{name, picture or figure and pose, at, scale}], back to front.
function mapPlaces(map) {
  const nodesText = fs.readFileSync(path.join(root, map, 'nodes.json'), 'utf8');
  const isListed = picture => /cupcake-truck$/.test(picture) || nodesText.includes(`"part":"${path.basename(picture)}"`);
  const places = JSON.parse(nodesText);

  function* things(element, name, [x, y, sx, sy]) {
    for (const child of elements(element)) {
      const transform = child.getAttribute('transform') || '';
      if (/rotate|skew|matrix/.test(transform)) throw new Error(`${map}/map.svg: ${name} may only be moved and scaled`);
      const values = kind => numbers((new RegExp(`${kind}\\(([^)]*)\\)`).exec(transform) || [])[1]);
      const [dx = 0, dy = 0] = values('translate'), [a = 1, b = a] = values('scale');
      const placement = [x + sx * dx, y + sy * dy, sx * a, sy * b], childName = child.getAttribute('id') || name, href = child.getAttribute('href') || '';
      const base = { name: childName, at: toCanvas(placement), scale: placement.slice(2).map(value => Math.round(value * 1000) / 1000) };
      const picture = href && path.relative(root, path.resolve(root, map, href)).replace('.svg#', '/');
      if (child.hasAttribute('data-figure')) yield { ...base, figure: child.getAttribute('data-figure'), pose: child.getAttribute('data-pose') };
      else if (picture && !isListed(picture)) yield { ...base, picture };
      else if (!picture) yield* things(child, childName, placement);
    }
  }
  const svg = parse(read(path.join(root, map, 'map.svg')));
  const layer = name => elements(svg).find(group => group.getAttribute('id') === name);
  const all = Object.fromEntries(movingLayers.map(name => [name, [...things(layer(name), name, [0, 0, 1, 1])]]));
  for (const [list, [group, name]] of Object.entries(uniformLists)) {
    for (const { part, x, y, scale } of places[list] || []) all[group].push({ name, at: [x, y], scale: [scale, scale], picture: `${map}/parts/${part}` });
    delete places[list];
  }
  return { ...places, ...all };
}

module.exports = { maps, mapTiles, mapPlaces, toCanvas };
