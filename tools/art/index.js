// Lists every group that the game can take, with its size and anchor, in index.json.
//   node index.js [--sprites FOLDER]      the option also writes each group as a PNG of twice its size
// Sizes are canvas units as really drawn, shadows and blur included; the anchor counts from the upper left corner.
// `at` is the anchor's place on the screen, in SVG units, for sheets that show their groups in place.
// `panel` is the size without shadow, from the anchor on; `slice` how much of it keeps its size left, above, right and below when stretched.
const fs = require('fs');
const path = require('path');
const { sprites, isSheet, paint, root } = require('./render.js');

const sheets = fs.readdirSync(root, { recursive: true }).filter(file => isSheet(file)).sort();

// What can be seen in a picture: [left, top, right, bottom], or nothing.
function filled(pixels, { width, height }) {
  let [left, top, right, bottom] = [width, height, 0, 0];
  for (let y = 0, i = 3; y < height; y++)
    for (let x = 0; x < width; x++, i += 4)
      if (pixels[i] > 2) { left = Math.min(left, x); right = Math.max(right, x + 1); top = Math.min(top, y); bottom = y + 1; }
  return right && [left, top, right, bottom];
}

// The window that a drawing really fills: [left, top, width, height] around its anchor. A far look, then a close one.
async function measure(draw) {
  const look = async (window, zoom) => {
    const { data, info } = await paint(draw(...window), zoom).ensureAlpha().raw().toBuffer({ resolveWithObject: true });
    const found = filled(data, info);
    if (!found) return null;
    const [left, top, right, bottom] = found.map(value => value / zoom);
    return [Math.floor(window[0] + left), Math.floor(window[1] + top), Math.ceil(right - left + .5), Math.ceil(bottom - top + .5)];
  };
  let box = await look([-2000, -2000, 14000, 4000], 1 / 8);
  while (box) {
    const window = [box[0] - 24, box[1] - 24, box[2] + 48, box[3] + 48];
    box = await look(window, window[2] > 4000 ? 1 : 2);
    if (box && box[0] > window[0] && box[1] > window[1] && box[0] + box[2] < window[0] + window[2] && box[1] + box[3] < window[1] + window[3]) return box;
  }
  throw new Error('is empty');
}

// Calls work for every item, eight at a time; the answers keep their order.
async function together(items, work) {
  const answers = [];
  let next = 0;
  const hand = async () => { while (next < items.length) { const i = next++; answers[i] = await work(items[i], i); } };
  await Promise.all(Array.from({ length: 8 }, hand));
  return answers;
}
const eachGroup = (file, work) => together(sprites(path.join(root, file)), work);

async function index(folder) {
  const list = [];
  for (const file of sheets) {
    const lines = await eachGroup(file, async ({ id, at, panel, slice, draw }) => {
      const box = await measure(draw).catch(error => { throw new Error(`${file}#${id} ${error.message}`); });
      if (folder) {
        const out = path.join(folder, file.replace('.svg', ''), `${id}.png`);
        fs.mkdirSync(path.dirname(out), { recursive: true });
        await paint(draw(...box), 2).png().toFile(out);
      }
      const entry = { size: box.slice(2), anchor: [-box[0], -box[1]], at: /(room|bars)\.svg$/.test(file) ? at : undefined, panel, slice };
      return `    "${id}": ${JSON.stringify(entry)}`;
    });
    list.push(`  "${file}": {\n${lines.join(',\n')}\n  }`);
  }
  fs.writeFileSync(path.join(root, 'index.json'), `{\n${list.join(',\n')}\n}\n`);
}

module.exports = { measure, together, eachGroup, sheets };
if (require.main === module) index(process.argv[2] === '--sprites' && process.argv[3]).catch(error => { console.error(error.message); process.exit(1); });
