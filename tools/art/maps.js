// The maps: their static layers as tiles, and the positions of everything else.
const fs = require('fs');
const path = require('path');
const {
  artFolder,
  childElements,
  parseNumbers,
  readDrawing,
  readJson,
  serialise,
  svgOfArea,
  toPlainSvg,
} = require('./render.js');

const maps = ['map1', 'map2', 'map3'];
const tile = { width: 1024, height: 720, scale: 1.5 }; // scale: pixels per unit of the drawing
const staticLayers = { back: ['sky', 'hills'], land: ['ground', 'water', 'road', 'scenery', 'bridge-rails'] };
const movingLayers = ['clouds', 'moving'];
// Lists in nodes.json whose objects belong to a moving layer: [the layer, the name that each object gets].
const listsAddedToLayers = {
  skyLanterns: ['clouds', 'sky-lantern'],
  lanterns: ['moving', 'lantern'],
  boats: ['moving', 'boat'],
};

// Converts a position in a drawing to canvas units: the origin is the centre of the first screen, and y points up.
const toCanvas = ([x, y]) => [x - 640, 360 - y].map(value => Math.round(value * 10) / 10);

// The static layers, as pictures (pictures.js describes the fields). "map1/map/back-1" is behind the clouds, "land-1"
// in front of them.
function* mapTiles(map) {
  const svg = toPlainSvg(path.join(artFolder, map, 'map.svg'));
  const mapWidth = Number(svg.getAttribute('width'));
  for (const [tileSet, layers] of Object.entries(staticLayers)) {
    const copy = svg.cloneNode(true);
    for (const group of childElements(copy))
      if (group.tagName === 'g' && !layers.includes(group.getAttribute('id'))) copy.removeChild(group);
    const content = serialise(copy).replace(/^<svg[^>]*>|<\/svg>$/g, '');
    for (let i = 0; i * tile.width < mapWidth; i++) {
      const area = [i * tile.width, 0, Math.min(tile.width, mapWidth - i * tile.width), tile.height];
      yield {
        sheet: `${map}/map`,
        name: `${map}/map/${tileSet}-${i + 1}`,
        toSvg: (...requestedArea) => svgOfArea(requestedArea, content),
        options: { area, scale: tile.scale },
      };
    }
  }
}

// Everything on a map except the tiles. Returns the content of nodes.json, and as `clouds` and `moving` the other
// objects in these two layers, back to front: {name, at, scale, picture} or {name, at, scale, figure, pose}.
function mapObjects(map) {
  const nodesText = fs.readFileSync(path.join(artFolder, map, 'nodes.json'), 'utf8');
  // True if nodes.json has the positions of the objects with this picture. There, the cupcake truck has no "part".
  const isInNodesFile = picture =>
    /cupcake-truck$/.test(picture) || nodesText.includes(`"part":"${path.basename(picture)}"`);
  const nodes = readJson(`${map}/nodes.json`);

  function* objectsIn(element, elementName, [x, y, scaleX, scaleY]) {
    for (const child of childElements(element)) {
      const transform = child.getAttribute('transform') || '';
      if (/rotate|skew|matrix/.test(transform))
        throw new Error(`${map}/map.svg: ${elementName} may only be moved and scaled`);
      const valuesOf = operation => parseNumbers((new RegExp(`${operation}\\(([^)]*)\\)`).exec(transform) || [])[1]);
      const [childX = 0, childY = 0] = valuesOf('translate');
      const [childScaleX = 1, childScaleY = childScaleX] = valuesOf('scale');
      const placement = [x + scaleX * childX, y + scaleY * childY, scaleX * childScaleX, scaleY * childScaleY];
      const childName = child.getAttribute('id') || elementName;
      const href = child.getAttribute('href') || '';
      const object = {
        name: childName,
        at: toCanvas(placement),
        scale: placement.slice(2).map(value => Math.round(value * 1000) / 1000),
      };
      // 'parts.svg#boat-lake' is the picture 'map1/parts/boat-lake'.
      const picture = href && path.relative(artFolder, path.resolve(artFolder, map, href)).replace('.svg#', '/');
      if (child.hasAttribute('data-figure'))
        yield { ...object, figure: child.getAttribute('data-figure'), pose: child.getAttribute('data-pose') };
      else if (picture && !isInNodesFile(picture)) yield { ...object, picture };
      else if (!picture) yield* objectsIn(child, childName, placement);
    }
  }
  const svg = readDrawing(path.join(artFolder, map, 'map.svg'));
  const findLayer = name => childElements(svg).find(group => group.getAttribute('id') === name);
  const objects = Object.fromEntries(
    movingLayers.map(layer => [layer, [...objectsIn(findLayer(layer), layer, [0, 0, 1, 1])]]),
  );
  for (const [list, [layer, name]] of Object.entries(listsAddedToLayers)) {
    for (const { part, x, y, scale } of nodes[list] || [])
      objects[layer].push({ name, at: [x, y], scale: [scale, scale], picture: `${map}/parts/${part}` });
    delete nodes[list];
  }
  return { ...nodes, ...objects };
}

module.exports = { maps, mapTiles, mapObjects };
