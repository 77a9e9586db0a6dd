// Draws the pieces of the chef and of every look in their own colours, twice their size, and lists the bones.
//   node figures.js FOLDER       LOOK/PIECE.png and figures.json: per figure its bones as in motion/notes.md,
//                                each with picture, size and anchor; faces carry the name that clips use
const fs = require('fs');
const path = require('path');
const { sprites, paint, root } = require('./render.js');
const { measure } = require('./index.js');
const { figure } = require('./player.js');

const looks = JSON.parse(fs.readFileSync(path.join(root, 'rig.json'), 'utf8')).looks.map(look => look.name);
const faces = ['happy', 'calm', 'bored', 'angry', 'blink', 'sad', 'cheer'];

async function draw(name, folder) {
  const bones = new Map();
  for (const face of faces)
    for (const bone of figure(name, face)) bones.set(`${bone.bone} ${bone.picture || ''}`, { ...bone, face: bone.id === `face-${face}` ? face : undefined });
  const list = [...bones.values()], own = list.filter(bone => bone.id);
  const sheet = path.join(folder, `${name}.svg`);
  fs.mkdirSync(path.join(folder, name), { recursive: true });
  fs.writeFileSync(sheet, `<svg xmlns="http://www.w3.org/2000/svg">${own.map(({ id, picture, fill }) =>
    `<g id="${id}"><use href="${path.join(root, picture)}" data-fill="${fill}"/></g>`).join('')}</svg>`);
  const drawn = Object.fromEntries(sprites(sheet).map(one => [one.id, one.draw]));
  fs.unlinkSync(sheet);
  return Promise.all(list.map(async ({ bone, id, parent, at, z, pivot, face, picture }) => {
    if (!id) return { bone, parent, at, z, pivot, picture };
    const box = await measure(drawn[id]);
    await paint(drawn[id](...box), 2).png().toFile(path.join(folder, name, `${id}.png`));
    return { bone, parent, at, z, face, picture: `${name}/${id}`, size: box.slice(2), anchor: [-box[0], -box[1]] };
  }));
}

async function all(folder) {
  const figures = {};
  for (const name of ['chef', ...looks]) figures[name] = await draw(name, folder);
  fs.writeFileSync(path.join(folder, 'figures.json'), JSON.stringify(figures, null, 1));
}
all(process.argv[2]).catch(error => { console.error(error.message); process.exit(1); });
