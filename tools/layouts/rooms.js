// The restaurants: their rooms, and where the stations, the chef and the guests stand in them.
const { elements } = require('../art/render.js');
const { sprite } = require('./drawing.js');
const { Reader } = require('./read.js');
const { matrixOf } = require('./places.js');

// A room's groups stand in place, back to front. Guests walk between chairs and tables: all those are ordered by
// their feet, a guest by -y, chairs a little behind, tables a little before.
const between = { chair: -30, table: 30 };

function roomPieces(drawing) {
  const names = elements(drawing.svg).map(group => group.getAttribute('id')).filter(id => sprite({ file: drawing.file, id }));
  const first = prefix => names.findIndex(name => name.startsWith(prefix));
  const [bar, worktop] = [first('bar-counter'), first('worktop')];
  return names.map((id, i) => {
    const group = drawing.groups.get(id), kind = i < bar && Object.keys(between).find(one => id.startsWith(one));
    const matrix = matrixOf(group.getAttribute('transform'));
    const piece = { id, matrix, picture: sprite({ file: drawing.file, id }), words: {}, children: [] };
    piece.layer = kind ? 'guests' : i < bar ? (i ? 'floor' : 'street') : i < worktop ? 'bar' : 'worktop';
    if (kind) piece.order = Math.round(matrix[5] - 360) + between[kind];
    if (group.getAttribute('display') === 'none') piece.off = true;
    return piece;
  });
}

// The mock of a restaurant shows it in use: only the places of what the room does not hold count.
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
