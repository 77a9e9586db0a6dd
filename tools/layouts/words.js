// The width of texts in our font, measured once for font size 1.
const { sharp } = require('../art/render.js');
const { together } = require('../art/measure.js');

const widths = new Map();
const key = ({ heavy = true }, words) => `${heavy ? 'ExtraBold' : 'Bold'}|${words}`;

// texts: pairs of a Text component and a line
async function measureWords(texts) {
  const unknown = new Set(texts.map(([style, words]) => key(style, words)).filter(one => !widths.has(one)));
  await together([...unknown], async one => {
    const [weight, words] = one.split('|');
    const escaped = words.replace(/&/g, '&amp;').replace(/</g, '&lt;').trim() || '.';
    const { info } = await sharp({ text: { text: escaped, font: `Baloo 2 ${weight} 100`, dpi: 72 } }).raw().toBuffer({ resolveWithObject: true });
    widths.set(one, info.width / 100);
  });
}
const widthOf = (style, words) => widths.get(key(style, words)) * style.fontSize;

module.exports = { measureWords, widthOf };
