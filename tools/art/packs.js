// The packs, which the game downloads when the player needs them. Each has a set of pictures (sets.js), and
// some have a song. Careful: the pack map3 has the second map, map2 the third one (src/state/Restaurants.h).
const path = require('path');

const packs = {
  map3: { set: 'map2' },
  map2: { set: 'map3' },
  seafood: { set: 'seafood', song: 'music/seafood' },
  cake: { set: 'cakes' },
  res9: { set: 'grill', song: 'music/grill' },
  bbq: { set: 'bbq', song: 'music/bbq' },
  kfc: { set: 'chicken' },
  pizza: { set: 'pizza', song: 'music/pizza' },
  // The first three areas of the resort ship with the game.
  ...Object.fromEntries([4, 5, 6, 7, 8, 9].map(area => [`resort${area}`, { set: `resort${area}` }])),
};

// Where to write a set or song: to OUT/../packs/PACK, or to OUT itself if it ships with the game. `kind` is 'set' or
// 'song'.
function outputFolderOf(out, kind, name) {
  const pack = Object.keys(packs).find(key => packs[key][kind] === name);
  return pack ? path.join(out, '../packs', pack) : out;
}
// All folders that outputFolderOf can return.
const outputFolders = out => [out, ...Object.keys(packs).map(pack => path.join(out, '../packs', pack))];

module.exports = { packs, outputFolderOf, outputFolders };
