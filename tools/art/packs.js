// The packs, which are not shipped with the game but downloaded as soon as the player needs them: sets of pictures (sets.js)
// with their song. World 2 is in the pack map3 and world 3 in map2 (src/state/Restaurants.h).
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
  ...Object.fromEntries([4, 5, 6, 7, 8, 9].map(area => [`resort${area}`, { set: `resort${area}` }])),
};

// The folder of a set or song: that of its pack, beside OUT, or OUT itself if it belongs to no pack.
function homeOf(out, kind, name) {
  const pack = Object.keys(packs).find(one => packs[one][kind] === name);
  return pack ? path.join(out, '../packs', pack) : out;
}
const homes = out => [out, ...Object.keys(packs).map(pack => path.join(out, '../packs', pack))];

module.exports = { packs, homeOf, homes };
