// Reads a restaurant's room, its stations, and the positions of its chef and guests into pieces (see read.js).
const { childElements } = require('../art/render.js');
const { findSprite } = require('./drawing.js');
const { parseTransform } = require('./geometry.js');
const { LayoutReader } = require('./read.js');

// Guests walk between chairs and tables, so all of these are drawn from back to front by the height of their feet on
// the screen. A chair counts as a little further back, so that a guest sits in front of it, a table as a little
// further forward.
const orderOffsets = { chair: -30, table: 30 };
const screenHeight = 720;

// Groups of a restaurant's drawing that show the chef or a guest.
const figureIds = /^(chef|customer-)/;

// In room.svg, each group is a sprite and is already at its position in the room. They are in order from back to front:
// first the street outside, then the floor and the furniture, the bar counter, and the worktops.
function readRoom(drawing) {
  const ids = childElements(drawing.svg).map(group => group.getAttribute('id')).filter(id => findSprite({ file: drawing.file, id }));
  const firstIndexOf = prefix => ids.findIndex(id => id.startsWith(prefix));
  const streetIndex = 0, barIndex = firstIndexOf('bar-counter'), worktopIndex = firstIndexOf('worktop');
  return ids.map((id, i) => {
    const group = drawing.groups.get(id), furniture = i < barIndex && Object.keys(orderOffsets).find(name => id.startsWith(name));
    const matrix = parseTransform(group.getAttribute('transform')), feetY = matrix[5];
    const piece = { id, matrix, picture: findSprite({ file: drawing.file, id }), components: {}, children: [] };
    piece.layer = furniture ? 'guests' : i < barIndex ? (i === streetIndex ? 'street' : 'floor') : i < worktopIndex ? 'bar' : 'worktop';
    if (furniture) piece.order = Math.round(feetY - screenHeight / 2) + orderOffsets[furniture];
    if (group.getAttribute('display') === 'none') piece.isHidden = true;
    return piece;
  });
}

// Reads the mock.svg of a restaurant, which shows it in use: only the stations and the positions of the chef and the
// guests, because the room has a layout of its own. No scene includes the result, but `tools/layouts/show donut/mock`
// prints it.
class StationReader extends LayoutReader {
  // Also omits the room, the top bar, plain pictures, and elements with a class, such as order bubbles: they only
  // illustrate a restaurant in use.
  isOmitted(element, nextElement) {
    const [id, href] = ['id', 'href'].map(name => element.getAttribute(name) || '');
    return super.isOmitted(element, nextElement) || id === 'top-bar' || /room\.svg|#top-bar$/.test(href) || element.hasAttribute('class') || this.becomesPicture(element);
  }
  // A group with an id may be a station, so it must not be omitted as a plain picture.
  becomesPicture(element) { return !(element.tagName === 'g' && element.hasAttribute('id')) && super.becomesPicture(element); }
  readElement(element) {
    const id = element.getAttribute('id') || '';
    if (figureIds.test(id)) return [{ id, matrix: parseTransform(element.getAttribute('transform')), components: {}, children: [] }];
    return super.readElement(element);
  }
}

// Whether a piece or any piece in it has a picture, or marks the position of the chef or a guest.
const isNeeded = piece => figureIds.test(piece.id) || Boolean(piece.picture) || piece.children.some(isNeeded);
const readStations = drawing => new StationReader(drawing).readPieces().filter(isNeeded);

module.exports = { readRoom, readStations };
