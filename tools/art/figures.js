// The bones of all figures, the chef in each of her outfits and every look of rig.json, with the drawing of each bone.
const { readFileSync } = require('fs');
const path = require('path');
const { figure } = require('./player.js');
const { root } = require('./render.js');

const json = file => JSON.parse(readFileSync(path.join(root, file), 'utf8'));
const faces = ['happy', 'calm', 'bored', 'angry', 'blink', 'sad', 'cheer'];

// [{name, bones: [{name, parent, at, z, pivot, drawing, fill, faces}]}], in the units of the sheets; `drawing` is FILE.svg#ID.
function figures() {
  const looks = json('rig.json').looks.map(look => ({ name: look.name, bones: bones(look.name) }));
  const chefs = json('hub/outfits.json').outfits.map(outfit => ({ name: outfit.id ? `chef-${outfit.id}` : 'chef', bones: dressed(outfit) }));
  return [...chefs, ...looks];
}

function bones(name) {
  const list = figure(name).map(({ bone, id = bone, picture, ...more }) => ({ ...more, name: bone, id, drawing: picture }));
  const face = list.find(one => one.id === 'face-happy');
  face.faces = Object.fromEntries(faces.map(word => [word, figure(name, word).find(one => one.id === `face-${word}`).picture]));
  // Glasses move with the face, so it becomes their parent.
  for (const one of list.filter(other => other.name === 'face' && other !== face))
    Object.assign(one, { name: one.id, parent: 'face', at: one.at.map((value, i) => value - face.at[i]) });
  return list;
}

// An outfit changes the colours of the plain chef, replaces her hat and adds a trim to the torso.
function dressed({ colours, hat, trim }) {
  const fill = Object.entries(colours).map(pair => pair.join(':')).join();
  const list = bones('chef').map(bone => (bone.fill === undefined ? bone : { ...bone, fill }));
  if (hat !== 'hat') Object.assign(list.find(bone => bone.name === 'hat'), { drawing: `hub/parts.svg#${hat}`, fill: '' });
  if (trim) list.push({ name: 'trim', id: 'trim', parent: 'torso', at: [0, 0], z: 21, drawing: `hub/parts.svg#${trim}`, fill: '' });
  return list;
}

module.exports = { figures };
