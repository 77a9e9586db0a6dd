// Compiles figures, clips and effects for the game, in the format described in README.md. In the drawings, y points down and
// angles are clockwise; in the game, y points up and angles are counterclockwise. The conversion happens only here.
const { figures } = require('./figures.js');
const { keys, poses, rest, find, book, effects } = require('./player.js');

const pictureName = drawing => drawing && drawing.replace('.svg#', '/');
const numbers = text => String(text || 0).trim().split(/[\s,]+/).map(Number);
const words = text => (text || '').split(/[\s,]+/).filter(Boolean);
const round = value => Math.round(value * 1e4) / 1e4 + 0;
const flipY = ([x, y = 0, ...more]) => [x, round(-y), ...more];
const isReversed = key => /\.(turn|y)$/.test(key);
const each = (table, work) => Object.fromEntries(Object.entries(table).map(([key, value]) => [key, work(value, key)]));

// ---- Bones ----
const bone = ({ name, parent, at, z = 0, pivot }, more) => ({ name, parent, at: flipY(at), z, pivot: pivot && flipY(numbers(pivot)), ...more });

function parentsFirst(bones) {
  const list = [];
  const add = one => { if (one && !list.includes(one)) { add(bones.find(other => other.name === one.parent)); list.push(one); } };
  bones.forEach(add);
  return list;
}

const people = () => Object.fromEntries(figures().map(({ name, bones }) => [name, {
  clips: name.startsWith('chef') ? 'chef' : 'customer', manner: book.people[name],
  bones: parentsFirst(bones).map(one => bone(one, {
    picture: one.fill === undefined ? pictureName(one.drawing) : `figures/${name}/${one.id}`,
    words: one.faces && each(one.faces, (drawing, word) => `figures/${name}/face-${word}`) })) }]));

const stations = () => each(book.rigs, ({ clips, bones }) => ({ clips, bones: Object.entries(bones).map(([name, { on, at, picture, pivot }], z) => {
  const levels = /N$/.test(picture) && [1, 2, 3].map(level => pictureName(picture).replace(/N$/, level));
  return bone({ name, parent: on, at: numbers(at), z, pivot }, { picture: levels ? levels[0] : pictureName(picture), levels: levels || undefined });
}) }));

// ---- Clips ----
const ownWords = new Set(['pose', 'on', 'below', 'time', 'loop', 'speed', 'size', 'pace', 'events', 'mirror']);
const otherHand = name => name.replace(/near|far/, side => (side === 'near' ? 'far' : 'near'));
const convert = (key, value) => (isReversed(key) ? round(-value) : value);

function compile(group, name) {
  const clip = { ...book.figure, ...book[group] }[name], resolved = find(group, name);
  const compiled = { time: round(resolved.time), loop: resolved.loop || undefined, pace: pace(resolved),
    on: clip.on && words(clip.on), speed: clip.speed, size: clip.size };
  if (clip.pose) compiled.pose = keys(clip.pose).map(({ time, value, more }) => [time, value, more || 'soft']);
  for (const key of Object.keys(clip).filter(one => !ownWords.has(one))) {
    const track = keys(clip[key]), full = key.includes('.') ? key : `${key}.turn`;
    if (typeof track[0].value === 'string') (compiled.pictures = compiled.pictures || {})[key] = track.map(({ time, value }) => [time, value]);
    else (compiled.moves = compiled.moves || {})[full] = track.map(({ time, value, more }) => [time, round(convert(full, value - rest(full))), more || 'soft']);
  }
  if (clip.events) compiled.events = keys(clip.events).map(({ time, value, more }) => [time, value, ...words(more)]);
  return compiled;
}
const pace = clip => clip.pace || (clip.below.length && pace(clip.below[0]) ? round(pace(clip.below[0]) * clip.speed * clip.size) : undefined);

// Writes out the clips for the other hand, with all clips below them, so that the game needs no mirroring.
const mirrored = key => `${key}~`;
const mirroredValues = (key, value) => (/\.(turn|x)$/.test(key) ? round(-value) : value);
const mirroredPose = pose => Object.fromEntries(Object.entries(pose).map(([key, value]) => [otherHand(key), mirroredValues(key, value)]));
const mirroredTracks = (tracks, change) => tracks && Object.fromEntries(Object.entries(tracks).map(([key, track]) =>
  [otherHand(key), track.map(([time, value, ...ease]) => [time, change(key, value), ...ease])]));
const mirroredClip = clip => ({ ...clip,
  on: clip.on && clip.on.map(mirrored),
  pose: clip.pose && clip.pose.map(([time, pose, ease]) => [time, pose === '-' ? pose : mirrored(pose), ease]),
  pictures: mirroredTracks(clip.pictures, (key, word) => word),
  moves: mirroredTracks(clip.moves, mirroredValues),
  events: clip.events && clip.events.map(([time, name, ...places]) => [time, name, ...places.map(otherHand)]) });

function family(group) {
  const source = { ...(/chef|customer/.test(group) && book.figure), ...book[group] }, clips = {};
  const addMirrored = name => {
    if (clips[mirrored(name)]) return;
    clips[mirrored(name)] = mirroredClip(compile(group, name));
    words(source[name].on).forEach(addMirrored);
  };
  for (const name of Object.keys(source)) {
    const clip = compile(group, name);
    if (source[name].mirror) {
      clip.on.forEach(addMirrored);
      clip.on = clip.on.map(mirrored);
    }
    if (!name.startsWith('lvN')) clips[name] = clip;
    else for (const level of [1, 2, 3]) {
      const own = name.replace('lvN', `lv${level}`);
      if (!source[own]) clips[own] = { ...clip, size: (clip.size || 1) * book.manners[`lv${level}`].size };
    }
  }
  return clips;
}

function skeletons() {
  const flat = each(poses, pose => each(pose, (value, key) => convert(key, value)));
  delete flat['-'];
  for (const [name, pose] of Object.entries(flat)) flat[mirrored(name)] = mirroredPose(pose);
  const manners = Object.fromEntries(Object.entries(book.manners).filter(([name]) => !name.startsWith('lv'))
    .map(([name, { speed, size, ...instead }]) => [name, { speed, size, instead }]));
  return { figures: { ...people(), ...stations() }, pictures: each(book.pictures, pictureName), poses: flat, manners,
    clips: Object.fromEntries(['chef', 'customer', 'station', 'soup', 'machine', 'screen'].map(group => [group, family(group)])) };
}

// ---- Effects ----
function effect(fx) {
  const range = (text, sign = 1) => { const [from, to = from] = numbers(text); return [round(sign * from), round(sign * to)]; };
  const track = (text, other) => keys(text || other).map(({ time, value, more }) => [time, value, more || 'soft']);
  return { pictures: words(fx.picture).map(pictureName), number: fx.number, over: fx.over || 0, life: range(fx.life),
    behind: fx.behind, stays: fx.stays, edge: fx.edge, at: flipY(numbers(fx.at)), from: [...numbers(fx.from), 0].slice(0, 2),
    angle: range(fx.angle, -1), speed: range(fx.speed), drag: fx.drag || 0, gravity: round(-(fx.gravity || 0)), sway: fx.sway || 0,
    turn: range(fx.turn, -1), spin: range(fx.spin, -1), flip: fx.flip || 0,
    size: track(fx.size, '0:1'), alpha: track(fx.alpha, '0:1'), colour: fx.colour && track(fx.colour) };
}

module.exports = { skeletons, effects: () => each(effects, effect) };
if (require.main === module) console.log(JSON.stringify(skeletons(), null, 1));
