// Draws compiled layouts, each below the drawing that it was made from, to compare them. Both should look the same.
//   node tools/layouts/preview.js OUT NAME... [--to FOLDER]
// Prints the average difference of their pixels (0 to 255) and writes FOLDER/NAME.png. OUT is the output folder of
// tools/build-content: build/assets. NAME is a drawing in content/art without its extension: screens/goal.
//
// The functions below turn nodes back into SVG elements. tools/art/render.js explains their `data-` attributes.
const fs = require('fs');
const path = require('path');
const { artFolder, childElements, rasterise, serialise, sharp, toPlainSvg } = require('../art/render.js');
const { Drawing, findSprite } = require('./drawing.js');
const { clipForPose, halfCapHeight } = require('./read.js');
const { measureLines, widthOf } = require('./text-widths.js');

const args = process.argv.slice(2);
const previewFolder = args.includes('--to') ? args.splice(args.indexOf('--to'), 2)[1] : 'build/layouts/preview';
const [out, ...names] = args;
if (!names.length) {
  console.error('Usage: node tools/layouts/preview.js OUT NAME... [--to FOLDER]');
  process.exit(1);
}
// SVG files of the pictures that are drawn directly in a layout.
const inlineFolder = path.resolve('build/layouts/inline');
const escape = text => text.replace(/&/g, '&amp;').replace(/</g, '&lt;');
// All poses that layouts use. drawFigure() searches them for the one that belongs to a clip.
const poses = ['idle', 'walk', 'counter', 'wave', 'carry1', 'carry2', 'sit', 'cheer', 'sorry', 'present'];

// The sheet and group that a picture was drawn in.
const findDrawing = picture => {
  const [, sheet, id] = /(.*)\/(.*)/.exec(picture);
  return {
    file: sheet.startsWith('inline/')
      ? path.join(inlineFolder, `${sheet.slice(7)}.svg`)
      : path.join(artFolder, `${sheet}.svg`),
    id,
  };
};

function drawImage(node) {
  const { file, id } = findDrawing(node.Image.picture || node.Image);
  if (!node.size) return `<use href="${file}#${id}"/>`;
  const [width, height] = node.size;
  const { slice, panel } = findSprite({ file, id });
  const [panelWidth, panelHeight] = panel;
  // With `slice`, render.js stretches the picture in nine slices. Others are scaled as a whole.
  if (slice || (width === panelWidth && height === panelHeight))
    return `<use href="${file}#${id}" x="${-width / 2}" y="${-height / 2}" width="${width}" height="${height}"/>`;
  const scale = `scale(${width / panelWidth} ${height / panelHeight})`;
  return `<g transform="translate(${-width / 2} ${-height / 2}) ${scale}"><use href="${file}#${id}"/></g>`;
}

// Breaks the lines and shrinks the text, but in a simpler way than the game.
async function drawText({ size: [width, height] = [1e6, 1e6], colour = '#fff', Text }) {
  const { fontSize, lineHeight = 1.15, smallest = fontSize, align = 'Centre', heavy = true, outline } = Text;
  const words = Text.text.split(' ');
  // Every sequence of words, so that all possible lines are measured at once.
  const possibleLines = words.flatMap((_, first) =>
    words.slice(first).map((__, i) => [Text, words.slice(first, first + i + 1).join(' ')]),
  );
  await measureLines(possibleLines);
  for (let size = fontSize; ; size--) {
    const fitsWidth = line => widthOf({ ...Text, fontSize: size }, line) <= width;
    const lines = [];
    for (const word of words) {
      const longerLine = lines.length ? `${lines[lines.length - 1]} ${word}` : word;
      if (lines.length && fitsWidth(longerLine)) lines[lines.length - 1] = longerLine;
      else lines.push(word);
    }
    const fits = lines.length * size * lineHeight <= height + 2 && lines.every(fitsWidth);
    if (!fits && size > smallest) continue;
    const anchor = { Left: 'start', Centre: 'middle', Right: 'end' }[align];
    const style =
      `text-anchor="${anchor}" font-family="'Baloo 2'" font-weight="${heavy ? 800 : 700}" fill="${colour}" ` +
      `${outline ? `data-outline="${outline}"` : ''}`;
    const drawLine = (line, i) => {
      const y = (i - (lines.length - 1) / 2) * size * lineHeight + halfCapHeight * size;
      return `<text y="${y}" font-size="${size}" ${style}>${escape(line)}</text>`;
    };
    return lines.map(drawLine).join('');
  }
}

function drawFigure({ Skeleton: { figure, clip, mood, held = {}, skin = '' } }) {
  const heldObjects = Object.entries(held)
    .map(([side, picture]) => `${side}:${findDrawing(picture).id}`)
    .join(',');
  const attributes = {
    figure,
    pose: poses.find(pose => clipForPose(pose) === clip),
    face: mood,
    hold: heldObjects,
    outfit: skin.slice('fashion-'.length),
  };
  const wanted = Object.entries(attributes).filter(([, value]) => value);
  const shadow = '<ellipse cx="4" cy="1" rx="42" ry="9" fill="#5a1e3c" opacity=".26"/>';
  return `${shadow}<g ${wanted.map(([name, value]) => `data-${name}="${value}"`).join(' ')}/>`;
}

let clipPathCount = 0;
async function drawNode(node) {
  if (node.active === false) return '';
  const { at: [x, y] = [0, 0], scale: [scaleX, scaleY] = [1, 1], rotation = 0, opacity = 1, Shade } = node;
  let content = '';
  if (Shade) {
    const alpha = parseInt(Shade.colour.slice(7) || 'ff', 16) / 255;
    const colour = Shade.colour.slice(0, 7);
    content += `<rect x="-640" y="-360" width="1280" height="720" fill="${colour}" opacity="${alpha}"/>`;
  }
  if (node.Image) content += drawImage(node);
  if (node.Text) content += await drawText(node);
  if (node.Skeleton) content += drawFigure(node);
  for (const child of node.children || []) {
    const progress = node.ProgressBar && child.name === 'filling' ? node.ProgressBar.value : 1;
    content += await drawNode(progress === 1 ? child : shorten(child, progress));
  }
  if (node.ScrollView) {
    const [width, height] = node.size;
    const id = `clip-${++clipPathCount}`;
    const window = `<rect x="${-width / 2}" y="${-height / 2}" width="${width}" height="${height}"/>`;
    content = `<clipPath id="${id}">${window}</clipPath><g clip-path="url(#${id})">${content}</g>`;
  }
  const transform = `translate(${x} ${-y}) rotate(${-rotation}) scale(${scaleX} ${scaleY})`;
  return `<g transform="${transform}" opacity="${opacity}">${content}</g>`;
}
// The filling of a progress bar at this progress. All bars grow from the left here, even vertical ones.
function shorten(filling, progress) {
  const [width, height] = filling.size;
  const [x, y] = filling.at || [0, 0];
  return { ...filling, at: [x - (width * (1 - progress)) / 2, y], size: [width * progress, height] };
}

async function drawPreview(name) {
  const drawingFile = path.join(artFolder, `${name}.svg`);
  const layout = JSON.parse(fs.readFileSync(path.join(out, 'layouts', `${name}.json`), 'utf8'));
  const drawing = Drawing.load(drawingFile);
  const [left, top, width, height] = drawing.viewBox;
  const withAbsolutePaths = svg =>
    svg.replace(/href="([^":#]*\.svg)/g, (match, file) => `href="${path.resolve(path.dirname(drawingFile), file)}`);
  const copyElements = isWanted =>
    childElements(drawing.svg)
      .filter(isWanted)
      .map(element => withAbsolutePaths(serialise(element)))
      .join('');
  // Layouts leave out <image> elements and the group `samples`, which shows example content. So both are copied from
  // the drawing.
  const background = copyElements(element => element.tagName === 'image');
  const samples = copyElements(element => element.getAttribute('id') === 'samples');
  const size = `width="${width}" height="${height}" viewBox="${drawing.viewBox.join(' ')}"`;
  const nodes = `<g transform="translate(${left + width / 2} ${top + height / 2})">${await drawNode(layout)}</g>`;
  const svgFile = path.join(previewFolder, `${name}.svg`);
  fs.mkdirSync(path.dirname(svgFile), { recursive: true });
  fs.writeFileSync(svgFile, `<svg xmlns="http://www.w3.org/2000/svg" ${size}>${background}${nodes}${samples}</svg>`);
  try {
    const pictures = await Promise.all(
      [drawingFile, svgFile].map(file =>
        rasterise(serialise(toPlainSvg(file)))
          .flatten({ background: '#888' })
          .removeAlpha()
          .png()
          .toBuffer(),
      ),
    );
    const [expected, actual] = await Promise.all(pictures.map(picture => sharp(picture).raw().toBuffer()));
    let difference = 0;
    for (let i = 0; i < expected.length; i++) difference += Math.abs(expected[i] - actual[i]);
    await sharp({ create: { width, height: height * 2, channels: 3, background: '#888' } })
      .composite([
        { input: pictures[0], left: 0, top: 0 },
        { input: pictures[1], left: 0, top: height },
      ])
      .png()
      .toFile(path.join(previewFolder, `${name}.png`));
    console.log((difference / expected.length).toFixed(2).padStart(7), name);
  } finally {
    fs.rmSync(svgFile);
  }
}

(async () => {
  for (const name of names) await drawPreview(name);
})().catch(error => {
  console.error(error);
  process.exit(1);
});
