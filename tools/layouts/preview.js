// Draws a compiled layout below the drawing it was made from: both must look the same.
//   node preview.js OUT NAME... [--to FOLDER]      prints their average difference (0 to 255) and writes FOLDER/NAME.png
const fs = require('fs');
const path = require('path');
const { root, compose, paint, text, elements, sharp } = require('../art/render.js');
const { Drawing, sprite } = require('./drawing.js');
const { capitalMiddle, clipOf } = require('./read.js');
const { measureWords, widthOf } = require('./words.js');

const args = process.argv.slice(2);
const to = args.includes('--to') ? args.splice(args.indexOf('--to'), 2)[1] : 'build/layouts/preview';
const [out, ...names] = args;
const inline = path.resolve('build/layouts/inline');
const escape = words => words.replace(/&/g, '&amp;').replace(/</g, '&lt;');
const poses = ['idle', 'walk', 'counter', 'wave', 'carry1', 'carry2', 'sit', 'cheer', 'sorry', 'present'];

const sheetOf = picture => {
  const [, sheet, id] = /(.*)\/(.*)/.exec(picture);
  return { file: sheet.startsWith('inline/') ? path.join(inline, `${sheet.slice(7)}.svg`) : path.join(root, `${sheet}.svg`), id };
};

function image(node) {
  const { file, id } = sheetOf(node.Image.picture || node.Image);
  if (!node.size) return `<use href="${file}#${id}"/>`;
  const [width, height] = node.size;
  const { slice, panel: [ownWidth, ownHeight] } = sprite({ file, id });
  if (slice || (width === ownWidth && height === ownHeight)) return `<use href="${file}#${id}" x="${-width / 2}" y="${-height / 2}" width="${width}" height="${height}"/>`;
  return `<g transform="translate(${-width / 2} ${-height / 2}) scale(${width / ownWidth} ${height / ownHeight})"><use href="${file}#${id}"/></g>`;
}

// Breaks the lines and shrinks the text as the game does.
async function words({ size: [width, height] = [1e6, 1e6], colour = '#fff', Text }) {
  const { fontSize, lineHeight = 1.15, smallest = fontSize, align = 'Centre', heavy = true, outline } = Text;
  const all = Text.text.split(' ');
  const parts = all.flatMap((word, from) => all.slice(from).map((last, i) => [Text, all.slice(from, from + i + 1).join(' ')]));
  await measureWords(parts);
  for (let size = fontSize; ; --size) {
    const lines = [];
    for (const word of all) {
      const longer = lines.length ? `${lines[lines.length - 1]} ${word}` : word;
      if (lines.length && widthOf({ ...Text, fontSize: size }, longer) <= width) lines[lines.length - 1] = longer;
      else lines.push(word);
    }
    const fits = lines.length * size * lineHeight <= height + 2 && lines.every(line => widthOf({ ...Text, fontSize: size }, line) <= width);
    if (!fits && size > smallest) continue;
    return lines.map((line, i) => `<text y="${(i - (lines.length - 1) / 2) * size * lineHeight + capitalMiddle * size}" font-size="${size}" ` +
      `text-anchor="${{ Left: 'start', Centre: 'middle', Right: 'end' }[align]}" font-family="'Baloo 2'" font-weight="${heavy ? 800 : 700}" fill="${colour}" ` +
      `${outline ? `data-outline="${outline}"` : ''}>${escape(line)}</text>`).join('');
  }
}

function figure({ Skeleton: { figure: name, clip, mood, held = {}, skin = '' } }) {
  const hold = Object.entries(held).map(([side, picture]) => `${side}:${sheetOf(picture).id}`).join(',');
  const shadow = '<ellipse cx="4" cy="1" rx="42" ry="9" fill="#5a1e3c" opacity=".26"/>';
  return `${shadow}<g data-figure="${name}" data-pose="${poses.find(pose => clipOf(pose) === clip)}" ${mood ? `data-face="${mood}"` : ''} ${hold ? `data-hold="${hold}"` : ''} ` +
    `${skin ? `data-outfit="${skin.slice(8)}"` : ''}/>`;
}

let clips = 0;
async function draw(node) {
  if (node.active === false) return '';
  const { at: [x, y] = [0, 0], scale: [sx, sy] = [1, 1], rotation = 0, opacity = 1, Shade } = node;
  let inside = '';
  if (Shade) inside += `<rect x="-640" y="-360" width="1280" height="720" fill="${Shade.colour.slice(0, 7)}" opacity="${parseInt(Shade.colour.slice(7) || 'ff', 16) / 255}"/>`;
  if (node.Image) inside += image(node);
  if (node.Text) inside += await words(node);
  if (node.Skeleton) inside += figure(node);
  for (const child of node.children || []) {
    const picture = await draw(child), fraction = node.ProgressBar && child.name === 'filling' ? node.ProgressBar.value : 1;
    const [width, height] = child.size || [];
    inside += fraction === 1 ? picture : await draw({ ...child, at: [child.at ? child.at[0] - width * (1 - fraction) / 2 : -width * (1 - fraction) / 2, child.at ? child.at[1] : 0], size: [width * fraction, height] });
  }
  if (node.ScrollView) {
    const [width, height] = node.size;
    inside = `<clipPath id="w${++clips}"><rect x="${-width / 2}" y="${-height / 2}" width="${width}" height="${height}"/></clipPath><g clip-path="url(#w${clips})">${inside}</g>`;
  }
  return `<g transform="translate(${x} ${-y}) rotate(${-rotation}) scale(${sx} ${sy})" opacity="${opacity}">${inside}</g>`;
}

async function preview(name) {
  const drawing = path.join(root, `${name}.svg`), layout = JSON.parse(fs.readFileSync(path.join(out, 'layouts', `${name}.json`), 'utf8'));
  const original = Drawing.at(drawing), [left, top, width, height] = original.view;
  const shown = isWanted => elements(original.svg).filter(isWanted).map(element => text(element).replace(/href="([^":#]*\.svg)/g, (all, source) => `href="${path.resolve(path.dirname(drawing), source)}`)).join('');
  const behind = shown(element => element.tagName === 'image'), samples = shown(element => element.getAttribute('id') === 'samples');
  const file = path.join(to, `${name}.svg`);
  fs.mkdirSync(path.dirname(file), { recursive: true });
  fs.writeFileSync(file, `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="${original.view.join(' ')}">${behind}` +
    `<g transform="translate(${left + width / 2} ${top + height / 2})">${await draw(layout)}</g>${samples}</svg>`);
  try {
    const pictures = await Promise.all([drawing, file].map(source => paint(text(compose(source))).flatten({ background: '#888' }).removeAlpha().png().toBuffer()));
    const [a, b] = await Promise.all(pictures.map(picture => sharp(picture).raw().toBuffer()));
    let sum = 0;
    for (let i = 0; i < a.length; ++i) sum += Math.abs(a[i] - b[i]);
    await sharp({ create: { width, height: height * 2, channels: 3, background: '#888' } })
      .composite([{ input: pictures[0], left: 0, top: 0 }, { input: pictures[1], left: 0, top: height }]).png().toFile(path.join(to, `${name}.png`));
    console.log((sum / a.length).toFixed(2).padStart(7), name);
  } finally { fs.rmSync(file); }
}

(async () => { for (const name of names) await preview(name); })().catch(error => { console.error(error); process.exit(1); });
