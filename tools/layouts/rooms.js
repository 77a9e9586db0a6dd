// The rooms of the restaurants, and the positions of stations, chef and guests in them.
const { childElements } = require('../art/render.js');
const { findSprite } = require('./drawing.js');
const { parseTransform } = require('./geometry.js');
const { LayoutReader } = require('./read.js');

// Guests walk between chairs and tables, so all of these are drawn in the order of their feet: a guest at -y, a chair
// a little further back, a table a little further forward.
const orderOffsets = { chair: -30, table: 30 };

// The groups of a room are already in their positions, back to front.
function roomPieces(drawing) {
  const names = childElements(drawing.svg).map(group => group.getAttribute('id')).filter(id => findSprite({ file: drawing.file, id }));
  const firstIndexOf = prefix => names.findIndex(name => name.startsWith(prefix));
  const [barIndex, worktopIndex] = [firstIndexOf('bar-counter'), firstIndexOf('worktop')];
  return names.map((id, i) => {
    const group = drawing.groups.get(id), furniture = i < barIndex && Object.keys(orderOffsets).find(name => id.startsWith(name));
    const matrix = parseTransform(group.getAttribute('transform'));
    const piece = { id, matrix, picture: findSprite({ file: drawing.file, id }), components: {}, children: [] };
    piece.layer = furniture ? 'guests' : i < barIndex ? (i ? 'floor' : 'street') : i < worktopIndex ? 'bar' : 'worktop';
    if (furniture) piece.order = Math.round(matrix[5] - 360) + orderOffsets[furniture];
    if (group.getAttribute('display') === 'none') piece.isHidden = true;
    return piece;
  });
}

// The mock of a restaurant shows it in use. Only the positions of things that are not part of the room are read.
class StationReader extends LayoutReader {
  isOmitted(element, next) {
    const [id, href] = ['id', 'href'].map(name => element.getAttribute(name) || '');
    return super.isOmitted(element, next) || id === 'top-bar' || /room\.svg|#top-bar$/.test(href) || element.hasAttribute('class') || this.becomesPicture(element);
  }
  becomesPicture(element) { return !(element.tagName === 'g' && element.hasAttribute('id')) && super.becomesPicture(element); }
  piecesOf(element) {
    const id = element.getAttribute('id') || '';
    if (/^(chef|customer-)/.test(id)) return [{ id, matrix: parseTransform(element.getAttribute('transform')), components: {}, children: [] }];
    return super.piecesOf(element);
  }
}

const hasContent = piece => /^(chef|customer-)/.test(piece.id) || Boolean(piece.picture) || piece.children.some(hasContent);
const stationPieces = drawing => new StationReader(drawing).readPieces().filter(hasContent);

module.exports = { roomPieces, stationPieces };
