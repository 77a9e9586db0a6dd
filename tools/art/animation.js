// Plays the animation clips and particle effects of content/art/motion. This is the reference: the game's animation
// code must produce the same motion. From the command line, it draws film strips (PNG) or, for the first ROW only,
// an animation (GIF):
//   node tools/art/animation.js OUT.png|OUT.gif [--frames 10] [--scale 1] ROW...
//   ROW is SUBJECT:CLIP[+CLIP...][@BONE=PICTURE,...], for example chef:walk-1-hand+reach@held-near=donut,
//   granny:sitting-sad or box:lv2-fx-tap
// content/art/motion/notes.md describes the format of clips.json and effects.json.
const fs = require('fs');
const path = require('path');
const { artFolder, readJson, renderPng, sharp } = require('./render.js');

const rig = readJson('rig.json');
const motion = readJson('motion/clips.json');
const effects = readJson('motion/effects.json');
const splitWords = text => (text || '').split(/[\s,]+/).filter(Boolean);
const parseNumbers = text => splitWords(text).map(Number);
const mix = (a, b, fraction) => a + (b - a) * fraction;

// Soup pots, ovens and machines have some clips of their own. For the rest, they use those clips of the other stations
// that begin with "lv" (for an upgrade level).
const stationClips = Object.fromEntries(Object.entries(motion.station).filter(([name]) => name.startsWith('lv')));
motion.soup = { ...stationClips, ...motion.soup };
motion.oven = { ...stationClips, ...motion.oven };
motion.machine = { ...stationClips, ...motion.machine };

// ---- Keyframes, written "time:value ease": "0:3, .25:-3 soft" ----
const eases = {
  linear: f => f,
  soft: f => (1 - Math.cos(Math.PI * f)) / 2,
  in: f => f * f,
  out: f => f * (2 - f),
  'in-back': f => f * f * (2.7 * f - 1.7),
  'out-back': f => 1 - eases['in-back'](1 - f),
  spring: f => 1 - Math.cos(f * 3.5 * Math.PI) * (1 - f) ** 2,
  hold: () => 0,
};
// Returns [{time, value, argument}]. The argument is the ease of a track's keyframe, or the bones of an event.
const parseKeyframes = text =>
  (text || '')
    .split(',')
    .filter(Boolean)
    .map(keyframe => {
      const [, time, value, argument = ''] = keyframe.trim().match(/^([\d.]+):(\S+) ?(.*)$/);
      return { time: Number(time), value: isNaN(value) ? value : Number(value), argument };
    })
    .sort((a, b) => a.time - b.time);

// Returns [value of the keyframe before time t, value of the one after it, eased progress between them]. A loop
// continues from its last keyframe to its first.
function keyframesAt(track, t, duration, loop) {
  const next = track.findIndex(keyframe => keyframe.time > t);
  let from = track[next < 0 ? track.length - 1 : next - 1];
  let to = track[next < 0 ? 0 : next];
  // `from` is still undefined if t is before the first keyframe.
  if (!loop) {
    from = from || to;
    if (next < 0) to = from;
  }
  if (!from) from = track[track.length - 1];
  const interval = to.time - from.time + (to.time <= from.time && loop ? duration : 0);
  const elapsed = t - from.time + (t < from.time ? duration : 0);
  return [from.value, to.value, interval > 0 ? (eases[to.argument] || eases.soft)(elapsed / interval) : 0];
}

// ---- Clips: each modifies the clips below it ----
// A state is what a figure looks like at one moment: values such as {"head.turn": 3, "torso.sy": .95}, and the
// pictures of bones. A value that is missing has this default.
const defaultValue = key => (/\.(scale|sx|sy|alpha)$/.test(key) ? 1 : 0);
const poses = {};
for (const [name, pose] of Object.entries({ ...rig.poses, ...motion.poses })) {
  const { rotate = {}, faceShift, legAttachX, ...values } = pose;
  poses[name] = { ...values };
  for (const bone in rotate) poses[name][`${bone}.turn`] = rotate[bone];
  if (faceShift) poses[name]['face.x'] = faceShift;
  // Legs are attached 13 units from the centre, unless the pose says otherwise.
  if (legAttachX) Object.assign(poses[name], { 'leg-far.x': 13 - legAttachX, 'leg-near.x': legAttachX - 13 });
}
poses['-'] = {}; // keeps the pose of the clips below

// Finds a clip and all clips that it builds on, called the clips below it. "lvN-working" serves as
// "lv1-working", "lv2-working" and "lv3-working", whose movements differ only in size.
function findClip(family, name) {
  const clips = { ...motion.figure, ...motion[family] };
  const clip = clips[name] || clips[name.replace(/^lv\d/, 'lvN')];
  if (!clip) throw new Error(`clips.json has no clip ${name} for ${family}`);
  const below = splitWords(clip.on).map(lowerClip => findClip(family, lowerClip));
  const time = clip.time || below[0].time / (clip.speed || 1);
  return { size: 1, speed: 1, loop: below.length > 0 && below[0].loop, ...clip, below, time };
}
// The fields of a clip that aren't about a bone. Every other field is the track of a bone.
const clipProperties = new Set(['pose', 'on', 'below', 'time', 'loop', 'speed', 'size', 'pace', 'events', 'mirror']);

// The same state with the other hand: swaps near and far, and reverses rotations and horizontal movements.
const mirror = state =>
  Object.fromEntries(
    Object.entries(state).map(([key, value]) => [
      key.replace(/near|far/, side => (side === 'near' ? 'far' : 'near')),
      /\.(turn|x)$/.test(key) ? -value : value,
    ]),
  );

// Applies a clip at time t to a state.
function applyClip(clip, t, state = {}, size = 1) {
  if (clip.mirror) return mirror(applyClip({ ...clip, mirror: false }, t, mirror(state), size));
  size *= clip.size;
  for (const below of clip.below) state = applyClip(below, t * clip.speed, state, size);
  state = { ...state };
  t = clip.loop ? t % clip.time : Math.min(t, clip.time);
  const interpolate = track => keyframesAt(parseKeyframes(track), t, clip.time, clip.loop);
  const baseValue = key => (key in state ? state[key] : defaultValue(key));
  if (clip.pose) {
    const [from, to, fraction] = interpolate(clip.pose);
    for (const key of new Set([...Object.keys(poses[from]), ...Object.keys(poses[to])]))
      state[key] = mix(
        key in poses[from] ? poses[from][key] : baseValue(key),
        key in poses[to] ? poses[to][key] : baseValue(key),
        fraction,
      );
  }
  for (const name of Object.keys(clip).filter(property => !clipProperties.has(property))) {
    const [from, to, fraction] = interpolate(clip[name]);
    const key = name.includes('.') ? name : `${name}.turn`;
    if (typeof from === 'number') state[key] = baseValue(key) + (mix(from, to, fraction) - defaultValue(key)) * size;
    else if (from !== '-') state[name] = from; // a picture; "-" keeps the one from below
  }
  return state;
}

// Combines several clips into one, later ones on top. The second argument is a manner: the speed and size of the
// movements of a kind of person or an upgrade level. If some of the clips don't loop, the longest of those
// determines the duration.
function combineClips(clips, { speed = 1, size = 1 } = {}) {
  const finiteClips = clips.filter(clip => !clip.loop);
  const time = finiteClips.length ? Math.max(...finiteClips.map(clip => clip.time)) : clips[0].time;
  return { below: clips, speed, size, time: time / speed, loop: !finiteClips.length };
}

// ---- Bones: [{name, parent, at, z, pivot, picture, fill}], where `at` is [x, y] or [x, y, scale] ----
const attribute = (tag, name) => (tag.match(new RegExp(`\\b${name}="([^"]*)"`)) || [])[1];
function partsOfSheet(file) {
  const sheet = fs.readFileSync(path.join(artFolder, file), 'utf8');
  return sheet
    .match(/<g\b[^>]*data-parent=[^>]*>/g)
    .map(tag => ({
      id: attribute(tag, 'id'),
      parent: attribute(tag, 'data-parent'),
      at: parseNumbers(attribute(tag, 'data-attach')),
      z: Number(attribute(tag, 'data-z')),
      file,
    }));
}

// The bones of a figure. Whichever picture it shows, the head is called "head"; the face and any glasses are both
// called "face".
function figureBones(name, face = 'happy') {
  const look = rig.looks.find(candidate => candidate.name === name);
  // The sheets hold several garments, heads and so on. The figure has only those listed here.
  const wornParts = {
    garment: [look && look.garment],
    head: [look ? look.head : 'head'],
    extra: look && look.extras,
    face: [`face-${face}`],
    sleeve: [],
  };
  const colours = Object.entries(look ? look.colours : {});
  const fill = colours.map(([key, colour]) => `${rig.keyColours[key]}:${colour}`).join();
  const parts = [...partsOfSheet(look ? 'customer.svg' : 'chef.svg'), ...partsOfSheet('screens/parts.svg')]
    .filter(({ id }) => (wornParts[id.split('-')[0]] || [id]).includes(id))
    .map(part => ({
      ...part,
      fill,
      name: /^head/.test(part.id) ? 'head' : /^face|^extra-(glasses|shades)/.test(part.id) ? 'face' : part.id,
      picture: `${part.file}#${look && look.longSleeves && /^arm-lower/.test(part.id) ? 'sleeve-long' : part.id}`,
    }));
  const held = side => ({ name: `held-${side}`, parent: `hand-${side}`, at: [0, 0], pivot: '0 30', z: 60 });
  return [
    { name: 'shadow', at: [4, 0], z: 0, picture: 'motion/parts.svg#shadow' },
    { name: 'root', at: [0, 0] },
    ...parts,
    held('near'),
    held('far'),
  ];
}
const stationBones = (station, level) =>
  Object.entries(motion.rigs[station].bones).map(([name, { on, at = '0 0', picture = '', pivot }], z) => ({
    name,
    parent: on,
    at: parseNumbers(at),
    z,
    pivot,
    picture: picture.replace('N', level),
  }));

const multiply = ([a, b, c, d, e, f], [A, B, C, D, E, F]) => [
  a * A + c * B,
  b * A + d * B,
  a * C + c * D,
  b * C + d * D,
  a * E + c * F + e,
  b * E + d * F + f,
];
// The matrix and opacity of a bone, and how far it is brought forward (z), each combined with those of its parents.
function worldTransform(bone, bones, state) {
  if (!bone) return { matrix: [1, 0, 0, 1, 0, 0], z: 0, alpha: 1 };
  const valueOf = property => {
    const key = `${bone.name}.${property}`;
    return key in state ? state[key] : defaultValue(key);
  };
  const parentBone = bones.find(({ name }) => name === bone.parent);
  const parent = worldTransform(parentBone, bones, state);
  const angle = (valueOf('turn') * Math.PI) / 180;
  const [x, y, scale = 1] = bone.at;
  const scaleX = scale * valueOf('scale') * valueOf('sx');
  const scaleY = scale * valueOf('scale') * valueOf('sy');
  return {
    matrix: multiply(parent.matrix, [
      Math.cos(angle) * scaleX,
      Math.sin(angle) * scaleX,
      -Math.sin(angle) * scaleY,
      Math.cos(angle) * scaleY,
      x + valueOf('x'),
      y + valueOf('y'),
    ]),
    z: parent.z + valueOf('z'),
    alpha: parent.alpha * valueOf('alpha'),
  };
}
function drawBones(bones, state) {
  const draw = bone => {
    const { matrix, alpha, z } = worldTransform(bone, bones, state);
    const [pivotX, pivotY] = parseNumbers(bone.pivot || '0 0');
    const pictures = splitWords(motion.pictures[state[bone.name]] || bone.picture).map(picture => {
      const file = path.join(artFolder, picture);
      return `<use href="${file}" x="${-pivotX}" y="${-pivotY}" data-fill="${bone.fill || ''}"/>`;
    });
    const svg = `<g transform="matrix(${matrix})" opacity="${alpha}">${pictures.join('')}</g>`;
    return { order: bone.z + z, svg };
  };
  const drawn = bones.map(draw).sort((a, b) => a.order - b.order);
  return drawn.map(({ svg }) => svg).join('');
}

// ---- Effects: a particle's position is a function of its age, so any moment can be drawn ----
// Returns a number from 0 to 1, always the same for the same seed.
const pseudoRandom = seed => {
  const x = Math.sin(seed * 127.1 + 11.7) * 43758.5453;
  return x - Math.floor(x);
};
function mixColours(a, b, fraction) {
  const channels = [1, 3, 5].map(i => {
    const [valueA, valueB] = [a, b].map(colour => parseInt(colour.slice(i, i + 2), 16));
    return Math.round(mix(valueA, valueB, fraction))
      .toString(16)
      .padStart(2, '0');
  });
  return `#${channels.join('')}`;
}
// Draws an effect at this age in seconds.
function drawParticles(effect, age, seed) {
  let svg = '';
  for (let i = 0; i < effect.number; i++) {
    const randomNumber = n => pseudoRandom(seed + i * 9.1 + n); // the particle's nth random number
    const spread = (((i * 0.618) % 1) + randomNumber(1) * 0.2) / 1.2; // even, but not regular
    const pick = (range = '0', fraction) => {
      const [min, max = min] = parseNumbers(range);
      return mix(min, max, fraction);
    };
    const life = pick(effect.life, randomNumber(2));
    const particleAge = age - ((effect.over || 0) * i) / effect.number;
    if (particleAge < 0 || particleAge >= life) continue;
    const interpolate = (track, mixValues = mix) =>
      mixValues(...keyframesAt(parseKeyframes(track), particleAge / life, 1, false));
    const [startX = 0, startY = 0] = parseNumbers(effect.at);
    const [halfWidth = 0, halfHeight = 0] = parseNumbers(effect.from);
    const edgeAngle = spread * 2 * Math.PI;
    const angle = (pick(effect.angle, spread) * Math.PI) / 180;
    const distance =
      pick(effect.speed, randomNumber(3)) *
      (effect.drag ? (1 - Math.exp(-effect.drag * particleAge)) / effect.drag : particleAge);
    const x =
      startX +
      halfWidth * (effect.edge ? Math.cos(edgeAngle) : randomNumber(4) * 2 - 1) +
      Math.cos(angle) * distance +
      (effect.sway || 0) * Math.sin(particleAge * 5 + i * 2);
    const y =
      startY +
      halfHeight * (effect.edge ? Math.sin(edgeAngle) : randomNumber(5) * 2 - 1) +
      Math.sin(angle) * distance +
      ((effect.gravity || 0) * particleAge * particleAge) / 2;
    const size = interpolate(effect.size || '0:1');
    const flip = effect.flip ? Math.cos(particleAge * effect.flip * 2 * Math.PI + i) : 1;
    const pictures = splitWords(effect.picture);
    const picture = path.join(artFolder, pictures[i % pictures.length]);
    const angleOfPicture = pick(effect.turn, randomNumber(6)) + pick(effect.spin, randomNumber(7)) * particleAge;
    const transform = `translate(${x} ${y})rotate(${angleOfPicture})scale(${size * flip} ${size})`;
    const fill = effect.colour ? `#ffffff:${interpolate(effect.colour, mixColours)}` : '';
    svg +=
      `<g transform="${transform}" opacity="${interpolate(effect.alpha || '0:1')}">` +
      `<use href="${picture}" data-fill="${fill}"/></g>`;
  }
  return svg;
}

// The events of a clip and of all clips below it. The times of those below are converted to the time of this clip,
// which may play them faster or slower. A loop repeats its events after `period`.
const eventsOf = (clip, speed = 1) => [
  ...parseKeyframes(clip.events).map(({ time, value, argument }) => ({
    name: value,
    bones: splitWords(argument),
    time: time / speed,
    period: clip.loop ? clip.time / speed : Infinity,
  })),
  ...clip.below.flatMap(below => eventsOf(below, speed * clip.speed)),
];

// ---- Film strips ----
// Parses a ROW of the command line into {title, background, time, loop, drawFrame, size}. `size` is [width, height,
// y of the floor] of a frame.
function parseRow(row) {
  const [, subject, clipNames, pictureArguments] = row.match(/^([\w-]+):([\w+-]+)@?(.*)$/);
  const pictures = Object.fromEntries(splitWords(pictureArguments).map(argument => argument.split('=')));
  const isPerson = subject === 'chef' || rig.looks.some(look => look.name === subject);
  const level = (clipNames.match(/^lv(\d)/) || [0, 1])[1];
  const manner = motion.manners[isPerson ? motion.people[subject] : `lv${level}`] || {};
  const family = subject === 'chef' ? 'chef' : isPerson ? 'customer' : motion.rigs[subject].clips;
  const effectClip = name => ({
    time: Math.max(...parseNumbers(effects[name].life)) + (effects[name].over || 0),
    below: [],
    size: 1,
    speed: 1,
    events: `0:${name} body`,
  });
  // A manner can also replace clips: children hop instead of walking.
  const clip = combineClips(
    clipNames.split('+').map(name => (effects[name] ? effectClip(name) : findClip(family, manner[name] || name))),
    manner,
  );
  const bonesIn = state => (isPerson ? figureBones(subject, state.face) : stationBones(subject, level));
  const positionOf = (boneName, t) => {
    const state = applyClip(clip, t, pictures);
    const bones = bonesIn(state);
    const bone = bones.find(({ name }) => name === boneName);
    return worldTransform(bone, bones, state).matrix.slice(4);
  };
  const maxEffectSeconds = 3;
  // The effects behind the figure, or those in front of it.
  const drawEffects = (t, behind) =>
    eventsOf(clip)
      .filter(({ name }) => effects[name] && Boolean(effects[name].behind) === behind)
      .map(({ name, bones: [bone], time, period }, i) => {
        const [x, y] = positionOf(bone || 'body', time);
        let svg = '';
        for (let age = t - time; age < maxEffectSeconds; age += period)
          if (age >= 0) svg += drawParticles(effects[name], age, i + 1);
        return `<g transform="translate(${x} ${y})">${svg}</g>`;
      })
      .join('');
  const drawFrame = t => {
    const state = applyClip(clip, t, pictures);
    const figure = drawBones(bonesIn(state), { ...state, face: '' }); // bonesIn() has chosen the face
    return drawEffects(t, true) + figure + drawEffects(t, false);
  };
  return {
    title: `${subject} ${clipNames}`,
    background: isPerson ? ['#fff0d6', '#f9d9ab'] : ['#a9dcd3', '#93cdc3'],
    time: clip.time,
    loop: clip.loop,
    drawFrame,
    positionOf,
    size: isPerson ? [250, 390, 362] : parseNumbers(motion.rigs[subject].box),
  };
}

// Draws the frames of a clip side by side, one row per clip. Returns the width of a frame and the height of the strip
// in pixels.
async function drawFilmStrip(out, rows, frameCount, scale, hasLabels) {
  const frameWidth = Math.max(...rows.map(({ size: [width] }) => width));
  const titleWidth = hasLabels ? 150 : 0;
  const stripWidth = titleWidth + frameWidth * frameCount;
  let y = 0;
  let svg = '';
  const label = (left, baseline, fontSize, weight, content) =>
    `<text x="${left}" y="${baseline}" font-family="'Baloo 2'" font-weight="${weight}" font-size="${fontSize}" ` +
    `fill="#7a3b22">${content}</text>`;
  for (const { title, background, time, loop, drawFrame, size } of rows) {
    const [wall, ground] = background;
    const [, height, floor] = size;
    svg +=
      `<rect y="${y}" width="100%" height="${floor}" fill="${wall}"/>` +
      `<rect y="${y + floor}" width="100%" height="${height - floor}" fill="${ground}"/>`;
    for (let i = 0; i < frameCount; i++) {
      const t = (time * i) / (loop ? frameCount : frameCount - 1);
      const x = titleWidth + i * frameWidth;
      const viewBox = `${-frameWidth / 2} ${-floor} ${frameWidth} ${height}`;
      svg +=
        `<svg x="${x}" y="${y}" width="${frameWidth}" height="${height}" viewBox="${viewBox}">` +
        `${drawFrame(t)}</svg>`;
      if (hasLabels) svg += label(x + 10, y + height - 8, 15, 700, t.toFixed(2));
    }
    if (hasLabels) {
      const lines = title.split(/ |(?=\+)/).map(line => `<tspan x="12" dy="1em">${line}</tspan>`);
      svg += label(12, y + 26, 20, 800, lines.join(''));
    }
    y += height;
  }
  const svgFile = `${out}.svg`;
  const stripSize = `width="${stripWidth}" height="${y}" viewBox="0 0 ${stripWidth} ${y}"`;
  fs.writeFileSync(svgFile, `<svg xmlns="http://www.w3.org/2000/svg" ${stripSize}>${svg}</svg>`);
  await renderPng(svgFile, out, { scale });
  return [frameWidth * scale, y * scale];
}

async function main(args) {
  const option = (name, defaultNumber) =>
    args.includes(name) ? Number(args.splice(args.indexOf(name), 2)[1]) : defaultNumber;
  const frameCount = option('--frames', 10);
  const scale = option('--scale', 1);
  const [out, ...rows] = args;
  if (!rows.length) {
    console.error('Usage: node tools/art/animation.js OUT.png|OUT.gif [--frames 10] [--scale 1] SUBJECT:CLIP...');
    process.exit(1);
  }
  if (!out.endsWith('.gif')) return drawFilmStrip(out, rows.map(parseRow), frameCount, scale, true);
  const framesPerSecond = 25;
  const row = parseRow(rows[0]);
  const strip = `${out}.png`;
  const gifFrameCount = Math.round(row.time * framesPerSecond);
  const [width, height] = (await drawFilmStrip(strip, [row], gifFrameCount, scale, false)).map(Math.round);
  const frames = await Promise.all(
    Array.from({ length: gifFrameCount }, (_, i) =>
      sharp(strip)
        .extract({ left: i * width, top: 0, width, height })
        .png()
        .toBuffer(),
    ),
  );
  await sharp(frames, { join: { animated: true } })
    .gif({ delay: 1000 / framesPerSecond })
    .toFile(out);
  fs.unlinkSync(strip);
}

module.exports = {
  eases,
  parseKeyframes,
  poses,
  defaultValue,
  findClip,
  applyClip,
  figureBones,
  parseRow,
  motion,
  effects,
};
if (require.main === module) main(process.argv.slice(2));
