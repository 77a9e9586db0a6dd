// Compiles figures, animation clips and particle effects for the game. tools/art/README.md describes the format. In
// the drawings, y points down and angles are clockwise; in the game, y points up and angles are counterclockwise.
const { figures } = require('./figures.js');
const { defaultValue, effects, findClip, motion, parseKeyframes, poses } = require('./animation.js');

const pictureName = drawing => drawing && drawing.replace('.svg#', '/');
const parseNumbers = text =>
  String(text || 0)
    .trim()
    .split(/[\s,]+/)
    .map(Number);
const splitWords = text => (text || '').split(/[\s,]+/).filter(Boolean);
const round = value => Math.round(value * 1e4) / 1e4 + 0; // + 0 turns -0 into 0
const flipY = ([x, y = 0, ...rest]) => [x, round(-y), ...rest];
const mapValues = (table, callback) =>
  Object.fromEntries(Object.entries(table).map(([key, value]) => [key, callback(value, key)]));

// ---- Bones ----
const compileBone = ({ name, parent, at, z = 0, pivot }, pictures) => ({
  name,
  parent,
  at: flipY(at),
  z,
  pivot: pivot && flipY(parseNumbers(pivot)),
  ...pictures,
});

function sortParentsFirst(bones) {
  const sorted = [];
  const addWithParents = bone => {
    if (!bone || sorted.includes(bone)) return;
    addWithParents(bones.find(candidate => candidate.name === bone.parent));
    sorted.push(bone);
  };
  bones.forEach(addWithParents);
  return sorted;
}

// `manner` is "child" or "old" for people who move differently. `words` lists the figure's own pictures for words
// that clips use, such as the face "sad".
const compilePeople = () =>
  Object.fromEntries(
    figures().map(({ name, bones }) => [
      name,
      {
        clips: name.startsWith('chef') ? 'chef' : 'customer',
        manner: motion.people[name],
        bones: sortParentsFirst(bones).map(bone =>
          compileBone(bone, {
            picture: bone.fill === undefined ? pictureName(bone.drawing) : `figures/${name}/${bone.id}`,
            words: bone.faces
              ? mapValues(bone.faces, (drawing, face) => `figures/${name}/face-${face}`)
              : bone.back && { [`${bone.id}-back`]: `figures/${name}/${bone.id}-back` },
          }),
        ),
      },
    ]),
  );

const compileRigs = () =>
  mapValues(motion.rigs, ({ clips, bones }) => ({
    clips,
    bones: Object.entries(bones).map(([name, { on, at, picture, pivot }], z) => {
      const levels = /N$/.test(picture) && [1, 2, 3].map(level => pictureName(picture).replace(/N$/, level));
      return compileBone(
        { name, parent: on, at: parseNumbers(at), z, pivot },
        { picture: levels ? levels[0] : pictureName(picture), levels: levels || undefined },
      );
    }),
  }));

// ---- Clips ----
// A clip can build on other clips, which its field `on` names. They are called the clips below it.
// The fields listed here describe the clip itself. Every other field is a track of a bone.
const clipProperties = new Set(['pose', 'on', 'below', 'time', 'loop', 'speed', 'size', 'pace', 'events', 'mirror']);
const convertDirection = (key, value) => (/\.(turn|y)$/.test(key) ? round(-value) : value);

function compileClip(family, name) {
  // `source` is the clip as written, `resolved` also has the defaults and the clips below it.
  const source = { ...motion.figure, ...motion[family] }[name];
  const resolved = findClip(family, name);
  const compiled = {
    time: round(resolved.time),
    loop: resolved.loop || undefined,
    pace: paceOf(resolved),
    on: source.on && splitWords(source.on),
    speed: source.speed,
    size: source.size,
  };
  if (source.pose)
    compiled.pose = parseKeyframes(source.pose).map(({ time, value, argument: ease }) => [time, value, ease || 'soft']);
  for (const field of Object.keys(source).filter(property => !clipProperties.has(property))) {
    // With numbers, "head" is short for "head.turn". With words, it changes the picture of the bone.
    const track = parseKeyframes(source[field]);
    const key = field.includes('.') ? field : `${field}.turn`;
    if (typeof track[0].value === 'string')
      (compiled.pictures ??= {})[field] = track.map(({ time, value }) => [time, value]);
    else
      (compiled.moves ??= {})[key] = track.map(({ time, value, argument: ease }) => [
        time,
        round(convertDirection(key, value - defaultValue(key))),
        ease || 'soft',
      ]);
  }
  if (source.events)
    compiled.events = parseKeyframes(source.events).map(({ time, value, argument: bones }) => [
      time,
      value,
      ...splitWords(bones),
    ]);
  return compiled;
}
// The ground covered per second. A clip without a pace of its own has that of the first clip below, multiplied by
// its own speed and size.
const paceOf = clip =>
  clip.pace ||
  (clip.below.length && paceOf(clip.below[0]) ? round(paceOf(clip.below[0]) * clip.speed * clip.size) : undefined);

// Clips with `mirror` use the other hand. The clips below them are also compiled in a mirrored version, "NAME~".
const mirroredName = name => `${name}~`;
const otherSide = name => name.replace(/near|far/, side => (side === 'near' ? 'far' : 'near'));
const mirrorValue = (key, value) => (/\.(turn|x)$/.test(key) ? round(-value) : value);
const mirrorPose = pose =>
  Object.fromEntries(Object.entries(pose).map(([key, value]) => [otherSide(key), mirrorValue(key, value)]));
const mirrorTracks = (tracks, convertValue) =>
  tracks &&
  Object.fromEntries(
    Object.entries(tracks).map(([key, track]) => [
      otherSide(key),
      track.map(([time, value, ...ease]) => [time, convertValue(key, value), ...ease]),
    ]),
  );
// The pose "-" changes nothing, so it has no mirrored version.
const mirrorClip = clip => ({
  ...clip,
  on: clip.on && clip.on.map(mirroredName),
  pose: clip.pose && clip.pose.map(([time, pose, ease]) => [time, pose === '-' ? pose : mirroredName(pose), ease]),
  pictures: mirrorTracks(clip.pictures, (key, word) => word),
  moves: mirrorTracks(clip.moves, mirrorValue),
  events: clip.events && clip.events.map(([time, name, ...bones]) => [time, name, ...bones.map(otherSide)]),
});

function compileFamily(family) {
  const isPerson = /chef|customer/.test(family);
  const source = { ...(isPerson && motion.figure), ...motion[family] };
  const clips = {};
  const addMirrored = name => {
    if (clips[mirroredName(name)]) return;
    clips[mirroredName(name)] = mirrorClip(compileClip(family, name));
    splitWords(source[name].on).forEach(addMirrored);
  };
  for (const name of Object.keys(source)) {
    const clip = compileClip(family, name);
    if (source[name].mirror) {
      clip.on.forEach(addMirrored);
      clip.on = clip.on.map(mirroredName);
    }
    // "lvN-idle" becomes "lv1-idle", "lv2-idle" and "lv3-idle".
    if (!name.startsWith('lvN')) clips[name] = clip;
    else
      for (const level of [1, 2, 3]) {
        const levelName = name.replace('lvN', `lv${level}`);
        if (!source[levelName])
          clips[levelName] = { ...clip, size: (clip.size || 1) * motion.manners[`lv${level}`].size };
      }
  }
  return clips;
}

function skeletons() {
  const compiledPoses = mapValues(poses, pose => mapValues(pose, (value, key) => convertDirection(key, value)));
  delete compiledPoses['-']; // the game needs no entry for it
  for (const [name, pose] of Object.entries(compiledPoses)) compiledPoses[mirroredName(name)] = mirrorPose(pose);
  const manners = Object.fromEntries(
    Object.entries(motion.manners)
      .filter(([name]) => !name.startsWith('lv'))
      .map(([name, { speed, size, ...replacements }]) => [name, { speed, size, instead: replacements }]),
  );
  return {
    figures: { ...compilePeople(), ...compileRigs() },
    pictures: mapValues(motion.pictures, pictureName),
    poses: compiledPoses,
    manners,
    clips: Object.fromEntries(
      ['chef', 'customer', 'station', 'soup', 'oven', 'machine'].map(family => [family, compileFamily(family)]),
    ),
  };
}

// ---- Effects ----
function compileEffect(effect) {
  const range = (text, sign = 1) => {
    const [min, max = min] = parseNumbers(text);
    return [round(sign * min), round(sign * max)];
  };
  const track = text =>
    parseKeyframes(text || '0:1').map(({ time, value, argument: ease }) => [time, value, ease || 'soft']);
  return {
    pictures: splitWords(effect.picture).map(pictureName),
    number: effect.number,
    over: effect.over || 0,
    life: range(effect.life),
    behind: effect.behind,
    stays: effect.stays,
    clears: effect.clears,
    edge: effect.edge,
    at: flipY(parseNumbers(effect.at)),
    from: [...parseNumbers(effect.from), 0].slice(0, 2),
    angle: range(effect.angle, -1),
    speed: range(effect.speed),
    drag: effect.drag || 0,
    gravity: round(-(effect.gravity || 0)),
    sway: effect.sway || 0,
    turn: range(effect.turn, -1),
    spin: range(effect.spin, -1),
    flip: effect.flip || 0,
    size: track(effect.size),
    alpha: track(effect.alpha),
    colour: effect.colour && track(effect.colour),
  };
}

module.exports = { skeletons, effects: () => mapValues(effects, compileEffect) };
if (require.main === module) console.log(JSON.stringify(skeletons(), null, 1));
