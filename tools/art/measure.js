// Measures the groups of the sheets, for tools that arrange or display them.
const fs = require('fs');
const path = require('path');
const { drawn } = require('./pixels.js');
const { sprites, isSheet, root } = require('./render.js');

const sheets = fs.readdirSync(root, { recursive: true }).filter(file => isSheet(file)).sort();

// The area that a drawing covers, relative to its anchor: [left, top, width, height].
async function measure(draw) {
  const { box: [left, top, right, bottom] } = await drawn(draw);
  return [left, top, right - left, bottom - top];
}

// Processes several items at a time. The results are in the order of the items.
async function together(items, work, concurrency = 8) {
  const source = items[Symbol.iterator](), results = [];
  let count = 0;
  const worker = async () => { for (let next; !(next = source.next()).done;) { const i = count++; results[i] = await work(next.value, i); } };
  await Promise.all(Array.from({ length: concurrency }, worker));
  return results;
}
const eachGroup = (file, work) => together(sprites(path.join(root, file)), work);

module.exports = { measure, together, eachGroup, sheets };
