// Reads the room of a restaurant into pieces (see read.js).
const { childElements } = require('../art/render.js');
const { findSprite } = require('./drawing.js');
const { parseTransform } = require('./geometry.js');

// Guests walk between chairs and tables, so all of these are drawn from back to front by the height of their feet on
// the screen. A chair counts as a little further back, so that a guest sits in front of it, a table as a little
// further forward.
const orderOffsets = { chair: -30, table: 30 };
const screenHeight = 720;

// In room.svg, each group is a sprite and is already at its position in the room. They are in order from back to front:
// first the street outside, then the floor and the furniture, the bar counter, and the worktops.
function readRoom(drawing) {
  const ids = childElements(drawing.svg)
    .map(group => group.getAttribute('id'))
    .filter(id => findSprite({ file: drawing.file, id }));
  const firstIndexOf = prefix => ids.findIndex(id => id.startsWith(prefix));
  const streetIndex = 0;
  const barIndex = firstIndexOf('bar-counter');
  const worktopIndex = firstIndexOf('worktop');
  return ids.map((id, i) => {
    const group = drawing.groups.get(id);
    const furniture = i < barIndex && Object.keys(orderOffsets).find(name => id.startsWith(name));
    const matrix = parseTransform(group.getAttribute('transform'));
    const feetY = matrix[5];
    const piece = { id, matrix, picture: findSprite({ file: drawing.file, id }), components: {}, children: [] };
    if (furniture) piece.layer = 'guests';
    else if (i === streetIndex) piece.layer = 'street';
    else if (i < barIndex) piece.layer = 'floor';
    else piece.layer = i < worktopIndex ? 'bar' : 'worktop';
    if (furniture) piece.order = Math.round(feetY - screenHeight / 2) + orderOffsets[furniture];
    if (group.getAttribute('display') === 'none') piece.isHidden = true;
    return piece;
  });
}

module.exports = { readRoom };
