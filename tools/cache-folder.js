// Where drawn pictures and played sounds are kept for all builds of this user, so that a second clone draws nothing anew.
const os = require('os');
const path = require('path');

module.exports = path.resolve(process.env.SKILLET_CACHE
  || path.join(process.env.XDG_CACHE_HOME || path.join(os.homedir(), '.cache'), 'skillet-legend'));
