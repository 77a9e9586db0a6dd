// Measures groups of the sheets, for tools that lay them out or show them.
const fs = require('fs');
const path = require('path');
const { drawn } = require('./pixels.js');
const { sprites, isSheet, root } = require('./render.js');

const sheets = fs.readdirSync(root, { recursive: true }).filter(file => isSheet(file)).sort();

// The window that a drawing fills: [left, top, width, height] around its anchor.
async function measure(draw) {
  const { box: [left, top, right, bottom] } = await drawn(draw);
  return [left, top, right - left, bottom - top];
}

// Works on some items at once; the answers keep their order.
async function together(items, work, atOnce = 8) {
  const source = items[Symbol.iterator](), answers = [];
  let count = 0;
  const hand = async () => { for (let next; !(next = source.next()).done;) { const i = count++; answers[i] = await work(next.value, i); } };
  await Promise.all(Array.from({ length: atOnce }, hand));
  return answers;
}
const eachGroup = (file, work) => together(sprites(path.join(root, file)), work);

module.exports = { measure, together, eachGroup, sheets };
