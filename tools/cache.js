// The cache of rendered pictures and sounds. All of a user's clones of the repository share it, and several builds may
// use it at the same time.
const fs = require('fs');
const os = require('os');
const path = require('path');
const { threadId } = require('worker_threads');

const cacheFolder = path.resolve(
  process.env.SKILLET_CACHE ||
    path.join(process.env.XDG_CACHE_HOME || path.join(os.homedir(), '.cache'), 'skillet-legend'),
);

// Returns the path of a cached file. If it doesn't exist yet, `create` writes it under a temporary name, so that
// other builds never see an unfinished file. It reaches the disk before it is renamed, so a power cut leaves none
// either.
let temporaryCount = 0;
async function cached(name, create) {
  const file = path.join(cacheFolder, name);
  const temporaryFile = `${file}.${process.pid}-${threadId}-${++temporaryCount}`;
  if (fs.existsSync(file)) return file;
  fs.mkdirSync(path.dirname(file), { recursive: true });
  await create(temporaryFile);
  const handle = await fs.promises.open(temporaryFile);
  await handle.sync();
  await handle.close();
  fs.renameSync(temporaryFile, file);
  return file;
}

module.exports = { cacheFolder, cached };
