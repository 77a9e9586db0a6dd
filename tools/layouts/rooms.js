// The rooms of the restaurants, and the positions of stations, chef and guests in them.
const { elements } = require('../art/render.js');
const { sprite } = require('./drawing.js');
const { Reader } = require('./read.js');
const { matrixOf } = require('./places.js');

// The groups of a room are in their places, back to front. Guests walk between chairs and tables, so all of these are ordered by
// their feet: a guest by -y, a chair a little further back, a table a little further forward.
const between = { chair: -30, table: 30 };

function roomPieces(drawing) {
  const names = elements(drawing.svg).map(group => group.getAttribute('id')).filter(id => sprite({ file: drawing.file, id }));
  const first = prefix => names.findIndex(name => name.startsWith(prefix));
  const [bar, worktop] = [first('bar-counter'), first('worktop')];
  return names.map((id, i) => {
    const group = drawing.groups.get(id), kind = i < bar && Object.keys(between).find(name => id.startsWith(name));
    const matrix = matrixOf(group.getAttribute('transform'));
    const piece = { id, matrix, picture: sprite({ file: drawing.file, id }), words: {}, children: [] };
    piece.layer = kind ? 'guests' : i < bar ? (i ? 'floor' : 'street') : i < worktop ? 'bar' : 'worktop';
    if (kind) piece.order = Math.round(matrix[5] - 360) + between[kind];
    if (group.getAttribute('display') === 'none') piece.off = true;
    return piece;
  });
}

// The mock of a restaurant shows it in use. Only the positions of things that are not part of the room are read.
class StationReader extends Reader {
  isLeftOut(element, next) {
    const [id, href] = ['id', 'href'].map(name => element.getAttribute(name) || '');
    return super.isLeftOut(element, next) || id === 'top-bar' || /room\.svg|#top-bar$/.test(href) || element.hasAttribute('class') || this.isDrawn(element);
  }
  isDrawn(element) { return !(element.tagName === 'g' && element.hasAttribute('id')) && super.isDrawn(element); }
  piecesOf(element) {
    const id = element.getAttribute('id') || '';
    if (/^(chef|customer-)/.test(id)) return [{ id, matrix: matrixOf(element.getAttribute('transform')), words: {}, children: [] }];
    return super.piecesOf(element);
  }
}

const isSomething = piece => /^(chef|customer-)/.test(piece.id) || Boolean(piece.picture) || piece.children.some(isSomething);
const stationPieces = drawing => new StationReader(drawing).pieces().filter(isSomething);

module.exports = { roomPieces, stationPieces };
