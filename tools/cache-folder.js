// The folder in which rendered pictures and sounds are cached. All of a user's clones of the repository share it.
const os = require('os');
const path = require('path');

module.exports = path.resolve(process.env.SKILLET_CACHE
  || path.join(process.env.XDG_CACHE_HOME || path.join(os.homedir(), '.cache'), 'skillet-legend'));
