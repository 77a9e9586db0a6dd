// Draws all pictures, with one thread per processor, but at most 8. Each thread draws all pictures of one source (a
// sheet, a figure, a map or the resort's land) and then takes the next. A source is skipped if its files, the
// scripts in this folder and the versions of the npm packages have not changed.
const fs = require('fs');
const os = require('os');
const path = require('path');
const { Worker, isMainThread, parentPort } = require('worker_threads');
const workerCount = Math.min(8, os.availableParallelism?.() ?? os.cpus().length);
if (isMainThread) process.env.UV_THREADPOOL_SIZE = workerCount; // must be set before sharp renders its first picture
const { cached } = require('../cache.js');
const mapConcurrent = require('./map-concurrent.js');
const { sources, filesOf, picturesOf } = require('./pictures.js');
const { artFolder, sharp } = require('./render.js');
const { hash, renderSprite } = require('./sprite-cache.js');
sharp.concurrency(1);
const picturesPerWorker = 4; // at a time

const drawSource = source =>
  mapConcurrent(
    picturesOf(source),
    async ({ toSvg, ...picture }) => {
      try {
        return { ...picture, ...(await renderSprite(toSvg, picture.options)) };
      } catch (error) {
        throw new Error(`${picture.name} ${error.message}`);
      }
    },
    picturesPerWorker,
  );

const idleWorkers = [];
async function drawInWorker(source) {
  const worker = idleWorkers.pop() || new Worker(__filename);
  const { pictures, errorMessage } = await new Promise((resolve, reject) => {
    worker.removeAllListeners().on('message', resolve).on('error', reject).postMessage(source);
  });
  if (errorMessage) throw new Error(errorMessage);
  idleWorkers.push(worker);
  return pictures;
}
if (!isMainThread)
  parentPort.on('message', source =>
    drawSource(source).then(
      pictures => parentPort.postMessage({ pictures }),
      error => parentPort.postMessage({ errorMessage: error.message }),
    ),
  );

// Returns all pictures: the properties listed in pictures.js except toSvg, and the result of renderSprite().
// `inlineFolder` is where tools/layouts/build has put the pictures that are drawn in the layout files themselves.
async function drawAll(inlineFolder) {
  const scriptFiles = [
    ...fs
      .readdirSync(__dirname, { recursive: true })
      .filter(file => file.endsWith('.js'))
      .sort(),
    '../package-lock.json',
  ];
  const scriptsHash = hash(...scriptFiles.map(file => fs.readFileSync(path.join(__dirname, file))));
  const fileHashes = new Map();
  const hashOf = file => fileHashes.get(file) || fileHashes.set(file, hash(fs.readFileSync(file))).get(file);
  const pictureLists = await mapConcurrent(
    sources(inlineFolder),
    async source => {
      const [kind, name] = source;
      const key = hash(
        scriptsHash,
        kind,
        name,
        ...filesOf(source).map(file => path.relative(artFolder, file) + hashOf(file)),
      );
      const listFile = await cached(`lists/${key}.json`, async file =>
        fs.writeFileSync(file, JSON.stringify(await drawInWorker(source))),
      );
      return JSON.parse(fs.readFileSync(listFile, 'utf8'));
    },
    workerCount,
  );
  await Promise.all(idleWorkers.map(worker => worker.terminate()));
  return pictureLists.flat();
}

module.exports = { drawAll, workerCount };
