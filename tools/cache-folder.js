// The folder that caches rendered pictures and sounds. All clones of a user share it.
const os = require('os');
const path = require('path');

module.exports = path.resolve(process.env.SKILLET_CACHE
  || path.join(process.env.XDG_CACHE_HOME || path.join(os.homedir(), '.cache'), 'skillet-legend'));
