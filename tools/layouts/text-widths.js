// The widths of lines of text in Baloo 2, the game's font for Latin letters. Each line is measured only once; its
// width is stored for font size 1.
const mapConcurrent = require('../art/map-concurrent.js');
const { sharp } = require('../art/render.js');

const measuredFontSize = 100;
const widths = new Map();
const keyOf = ({ heavy = true }, line) => `${heavy ? 'ExtraBold' : 'Bold'}|${line}`;

// Measures lines, given as pairs [Text component, line]. Call this before widthOf(), which only looks the widths up.
async function measureLines(lines) {
  const unmeasured = new Set(lines.map(([component, line]) => keyOf(component, line)).filter(key => !widths.has(key)));
  await mapConcurrent([...unmeasured], async key => {
    const [weight, line] = key.split('|');
    const escaped = line.replace(/&/g, '&amp;').replace(/</g, '&lt;').trim() || '.'; // sharp rejects empty texts
    const font = `Baloo 2 ${weight} ${measuredFontSize}`; // the size is in points; at 72 dpi, a point is a pixel
    const { info } = await sharp({ text: { text: escaped, font, dpi: 72 } })
      .raw()
      .toBuffer({ resolveWithObject: true });
    widths.set(key, info.width / measuredFontSize);
  });
}
const widthOf = (component, line) => widths.get(keyOf(component, line)) * component.fontSize;

module.exports = { measureLines, widthOf };
