// Draws contact sheets of all sprites for visual checks, with the visible area of each sprite and a cross on its
// anchor. Saves them as PNG files in FOLDER.
//   node tools/art/contact-sheets.js FOLDER [SHEET.svg ...]
// Fails if a sprite is empty, or if its filter region is too small and cuts off a blur.
const fs = require('fs');
const path = require('path');
const mapConcurrent = require('./map-concurrent.js');
const { artFolder, isSheet, readSprites, renderPng } = require('./render.js');
const { renderSprite } = require('./sprite-cache.js');

// The visible area of a sprite, relative to its anchor: [left, top, width, height]. toSvg(left, top, width, height)
// draws a part of the sprite.
async function measureArea(toSvg) {
  const [left, top, right, bottom] = (await renderSprite(toSvg)).box;
  return [left, top, right - left, bottom - top];
}

const enlargeFilterRegions = svg =>
  svg.replace(/<filter\b[^>]*>/g, filter =>
    filter
      .replace(/ (x|y|width|height)="[^"]*"/g, '')
      .replace(/>$/, ' x="-200%" y="-200%" width="500%" height="500%">'),
  );

async function drawContactSheet(file, sprites, pngFile) {
  // Each sprite has a cell of this width and height. It is centred at (80, 62) in the cell, and its id is below it.
  const [columns, width, height] = [8, 160, 150];
  const cells = sprites.map(({ id, area: [x, y, w, h] }, i) => {
    const scale = Math.min(1, 140 / w, 112 / h);
    const [left, top] = [
      (i % columns) * width + 80 - (x + w / 2) * scale,
      Math.floor(i / columns) * height + 62 - (y + h / 2) * scale,
    ];
    return `<g transform="translate(${left} ${top}) scale(${scale})">
        <rect x="${x}" y="${y}" width="${w}" height="${h}" fill="#8fc4c9"/>
        <use href="${path.join(artFolder, file)}#${id}"/>
        <path d="M-6 0H6M0 -6V6" transform="scale(${1 / scale})" stroke="#e6007a" stroke-width="1.5"/>
      </g>
      <text x="${(i % columns) * width + 80}" y="${Math.floor(i / columns) * height + 136}">${id}</text>`;
  });
  const [sheetWidth, sheetHeight] = [columns * width, Math.ceil(sprites.length / columns) * height];
  const svgFile = `${pngFile}.svg`;
  fs.writeFileSync(
    svgFile,
    `<svg xmlns="http://www.w3.org/2000/svg" width="${sheetWidth}" height="${sheetHeight}">
    <rect width="100%" height="100%" fill="#b9dde0"/>
    <g font-family="'Baloo 2'" font-size="12" text-anchor="middle" fill="#5b2c1f">${cells.join('\n')}</g></svg>`,
  );
  await renderPng(svgFile, pngFile);
  fs.unlinkSync(svgFile);
}

async function drawContactSheets(folder, files) {
  fs.mkdirSync(folder, { recursive: true });
  const errors = [];
  for (const file of files) {
    const sprites = await mapConcurrent(readSprites(path.join(artFolder, file)), async ({ id, toSvg }) => {
      const area = await measureArea(toSvg).catch(error => {
        errors.push(`${file}#${id} ${error.message}`);
      });
      if (area && toSvg(...area).includes('filter="')) {
        const fullArea = await measureArea((...part) => enlargeFilterRegions(toSvg(...part)));
        if (fullArea.some((value, i) => Math.abs(value - area[i]) > 2))
          errors.push(`${file}#${id}: its filter region cuts off a blur`);
      }
      return { id, area };
    });
    await drawContactSheet(
      file,
      sprites.filter(({ area }) => area),
      path.join(folder, file.replace(/\//g, '-').replace('.svg', '.png')),
    );
  }
  if (errors.length) throw new Error(errors.join('\n'));
}

const allSheets = () => fs.readdirSync(artFolder, { recursive: true }).filter(isSheet).sort();
const [folder, ...files] = process.argv.slice(2);
if (!folder) {
  console.error('Usage: node tools/art/contact-sheets.js FOLDER [SHEET.svg ...]');
  process.exit(1);
}
drawContactSheets(folder, files.length ? files : allSheets()).catch(error => {
  console.error(error.message);
  process.exit(1);
});
