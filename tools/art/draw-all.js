// Draws all pictures, with one thread per processor. Each thread takes one sheet after another; sheets whose files have not
// changed are skipped.
const fs = require('fs');
const os = require('os');
const path = require('path');
const { Worker, isMainThread, parentPort } = require('worker_threads');
const hands = Math.min(8, os.availableParallelism?.() ?? os.cpus().length);
if (isMainThread) process.env.UV_THREADPOOL_SIZE = hands;  // has no effect once the first picture has been painted
const { together } = require('./measure.js');
const { sources, filesOf, picturesOf } = require('./pictures.js');
const { cached, drawn, hash } = require('./pixels.js');
const { root, sharp } = require('./render.js');
sharp.concurrency(1);

const drawSource = source => together(picturesOf(source), async ({ draw, ...picture }) => {
  try { return { ...picture, ...await drawn(draw, picture.how) }; }
  catch (error) { throw new Error(`${picture.name} ${error.message}`); }
}, 4);

const idleWorkers = [];
async function drawInWorker(source) {
  const worker = idleWorkers.pop() || new Worker(__filename);
  const { pictures, fault } = await new Promise((resolve, reject) => {
    worker.removeAllListeners().on('message', resolve).on('error', reject).postMessage(source);
  });
  if (fault) throw new Error(fault);
  idleWorkers.push(worker);
  return pictures;
}
if (!isMainThread) parentPort.on('message', source => drawSource(source)
  .then(pictures => parentPort.postMessage({ pictures }), error => parentPort.postMessage({ fault: error.message })));

// Returns [{sheet, name, place, panel, slice, ... and the result of drawn()}].
async function drawAll(inline) {
  const tools = fs.readdirSync(__dirname, { recursive: true }).filter(file => file.endsWith('.js')).sort();
  const version = hash(...[...tools, '../package-lock.json'].map(file => fs.readFileSync(path.join(__dirname, file)))), hashes = new Map();
  const hashOf = file => hashes.get(file) || hashes.set(file, hash(fs.readFileSync(file))).get(file);
  const lists = await together(sources(inline), async source => {
    const key = hash(version, source[0], source[1], ...filesOf(source).map(file => path.relative(root, file) + hashOf(file)));
    const list = await cached(`lists/${key}.json`, async to => fs.writeFileSync(to, JSON.stringify(await drawInWorker(source))));
    return JSON.parse(fs.readFileSync(list, 'utf8'));
  }, hands);
  await Promise.all(idleWorkers.map(worker => worker.terminate()));
  return lists.flat();
}

module.exports = { drawAll, hands };
