// The bones of all figures, each with its drawing. The figures are the chef in each of her outfits, and the people
// described by `looks` in rig.json: the guests, and two who appear only in the story.
const { figureBones } = require('./animation.js');
const { readJson } = require('./render.js');

const faceNames = ['happy', 'calm', 'bored', 'angry', 'blink', 'sad', 'cheer'];

// Returns [{name, bones: [{name, id, parent, at, z, pivot, drawing, fill, faces, back}]}]. `at` is the position on the
// parent bone, in SVG units with y down, and `z` the drawing order. `drawing` is FILE.svg#ID, and `id` the name of
// the picture made from it. `fill` lists the colours to replace, "#old:#new,..."; '' keeps them all. Bones with
// `fill`, even if it is '', have a picture for each figure. Bones without it, such as the shadow, look the same in
// all figures. Only the face has `faces`: {happy: drawing, calm: drawing, ...}. `back` is the drawing of the bone from
// behind, for the chef's torso and hat.
function figures() {
  const looks = readJson('rig.json').looks.map(look => ({ name: look.name, bones: bonesWithFaces(look.name) }));
  const chefs = readJson('hub/outfits.json').outfits.map(outfit => ({
    name: outfit.id ? `chef-${outfit.id}` : 'chef',
    bones: chefBones(outfit),
  }));
  return [...chefs, ...looks];
}

function bonesWithFaces(figureName) {
  const bones = figureBones(figureName).map(({ name, id = name, picture, ...rest }) => ({
    ...rest,
    name,
    id,
    drawing: picture,
  }));
  const face = bones.find(bone => bone.id === 'face-happy');
  face.faces = Object.fromEntries(
    faceNames.map(name => [name, figureBones(figureName, name).find(bone => bone.id === `face-${name}`).picture]),
  );
  // figureBones() also calls glasses "face", because they move with it. Here they get a name of their own, and the
  // face becomes their parent.
  for (const glasses of bones.filter(bone => bone.name === 'face' && bone !== face))
    Object.assign(glasses, { name: glasses.id, parent: 'face', at: glasses.at.map((value, i) => value - face.at[i]) });
  return bones;
}

// An outfit changes the colours of the plain chef, and can replace her hat and add a trim to the torso.
function chefBones({ colours, hat, hatBack, trim }) {
  const fill = Object.entries(colours)
    .map(pair => pair.join(':'))
    .join();
  const bones = bonesWithFaces('chef').map(bone => (bone.fill === undefined ? bone : { ...bone, fill }));
  bones.find(bone => bone.name === 'torso').back = 'motion/parts.svg#torso-back';
  const hatBone = bones.find(bone => bone.name === 'hat');
  if (hat !== 'hat') Object.assign(hatBone, { drawing: `hub/parts.svg#${hat}`, fill: '' });
  hatBone.back = hatBack ? `hub/parts.svg#${hatBack}` : hatBone.drawing; // most hats look the same from behind
  // The trim is drawn between the torso (z 20) and the shade under the chin (z 22).
  if (trim)
    bones.push({
      name: 'trim',
      id: 'trim',
      parent: 'torso',
      at: [0, 0],
      z: 21,
      drawing: `hub/parts.svg#${trim}`,
      fill: '',
    });
  return bones;
}

module.exports = { figures };
