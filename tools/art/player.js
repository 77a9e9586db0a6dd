// Renders clips.json and effects.json as film strips (PNG) or animations (GIF).
//   node player.js OUT.png|OUT.gif [--frames 10] [--scale 1] ROW...
//   ROW is SUBJECT:CLIP[+CLIP...][@BONE=PICTURE,...]   chef:walk-1-hand+reach@held-near=donut   granny:sitting-sad   box:lv2-fx-tap
// content/art/motion/notes.md describes the format. The game's own player calculates the same movements.
const fs = require('fs');
const path = require('path');
const { render, sharp, root: art } = require('./render.js');

const json = file => JSON.parse(fs.readFileSync(path.join(art, file), 'utf8'));
const rig = json('rig.json');
const book = json('motion/clips.json');
book.soup = { ...Object.fromEntries(Object.entries(book.station).filter(([name]) => name.startsWith('lv'))), ...book.soup };
// A machine moves like the other stations, but nothing sizzles on it.
book.machine = { ...Object.fromEntries(Object.entries(book.station).filter(([name]) => name.startsWith('lv'))), ...book.machine };
const effects = json('motion/effects.json');
const words = text => (text || '').split(/[\s,]+/).filter(Boolean);
const numbers = text => words(text).map(Number);
const mix = (a, b, f) => a + (b - a) * f;

// ---- Keys: "0:3, .25:-3 soft" ----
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
const keys = text => (text || '').split(',').filter(Boolean).map(key => {
  const [, time, value, more = ''] = key.trim().match(/^([\d.]+):(\S+) ?(.*)$/);
  return { time: Number(time), value: isNaN(value) ? value : Number(value), more };
}).sort((a, b) => a.time - b.time);

// The values of the keys before and after a moment, and the progress between them. A loop continues from its last key to its first.
function around(track, t, length, loop) {
  const next = track.findIndex(key => key.time > t);
  let a = track[next < 0 ? track.length - 1 : next - 1], b = track[next < 0 ? 0 : next];
  if (!loop) { a = a || b; if (next < 0) b = a; }
  if (!a) a = track[track.length - 1];
  const span = b.time - a.time + (b.time <= a.time && loop ? length : 0);
  const elapsed = t - a.time + (t < a.time ? length : 0);
  return [a.value, b.value, span > 0 ? (eases[b.more] || eases.soft)(elapsed / span) : 0];
}

// ---- Clips: each modifies the clips below it ----
const rest = key => (/\.(scale|sx|sy|alpha)$/.test(key) ? 1 : 0);
const poses = {};
for (const [name, { rotate = {}, faceShift, legAttachX, ...more }] of Object.entries({ ...rig.poses, ...book.poses })) {
  poses[name] = { ...more };
  for (const bone in rotate) poses[name][`${bone}.turn`] = rotate[bone];
  if (faceShift) poses[name]['face.x'] = faceShift;
  if (legAttachX) Object.assign(poses[name], { 'leg-far.x': 13 - legAttachX, 'leg-near.x': legAttachX - 13 });
}
poses['-'] = {};

// "lv2-idle" is the clip "lvN-idle" in the manner "lv2".
function find(group, name) {
  const clips = { ...book.figure, ...book[group] }, clip = clips[name] || clips[name.replace(/^lv\d/, 'lvN')];
  if (!clip) throw new Error(`no clip ${group} ${name}`);
  const below = words(clip.on).map(one => find(group, one));
  const time = clip.time || below[0].time / (clip.speed || 1);
  return { size: 1, speed: 1, loop: below.length > 0 && below[0].loop, ...clip, below, time };
}
const fixed = new Set(['pose', 'on', 'below', 'time', 'loop', 'speed', 'size', 'pace', 'events', 'mirror']);

// The other hand: swaps near and far, and reverses rotations and horizontal movements.
const mirror = state => Object.fromEntries(Object.entries(state).map(([key, value]) =>
  [key.replace(/near|far/, side => (side === 'near' ? 'far' : 'near')), /\.(turn|x)$/.test(key) ? -value : value]));

function pose(clip, t, state = {}, size = 1) {
  if (clip.mirror) return mirror(pose({ ...clip, mirror: false }, t, mirror(state), size));
  size *= clip.size;
  for (const below of clip.below) state = pose(below, t * clip.speed, state, size);
  state = { ...state };
  t = clip.loop ? t % clip.time : Math.min(t, clip.time);
  const now = track => around(keys(track), t, clip.time, clip.loop), under = key => (key in state ? state[key] : rest(key));
  if (clip.pose) {
    const [a, b, f] = now(clip.pose);
    for (const key of new Set([...Object.keys(poses[a]), ...Object.keys(poses[b])]))
      state[key] = mix(key in poses[a] ? poses[a][key] : under(key), key in poses[b] ? poses[b][key] : under(key), f);
  }
  for (const name of Object.keys(clip).filter(one => !fixed.has(one))) {
    const [a, b, f] = now(clip[name]), key = name.includes('.') ? name : `${name}.turn`;
    if (typeof a === 'number') state[key] = under(key) + (mix(a, b, f) - rest(key)) * size;
    else if (a !== '-') state[name] = a;
  }
  return state;
}

// Combines several clips, later ones on top, in the manner of a person or a level. If some of them don't loop, the longest of
// those determines the duration.
function together(clips, { speed = 1, size = 1 } = {}) {
  const actions = clips.filter(clip => !clip.loop), time = actions.length ? Math.max(...actions.map(clip => clip.time)) : clips[0].time;
  return { below: clips, speed, size, time: time / speed, loop: !actions.length };
}

// ---- Rigs: bones with parent, position, order and picture ----
const attribute = (tag, name) => (tag.match(new RegExp(`\\b${name}="([^"]*)"`)) || [])[1];
const sheetBones = file => fs.readFileSync(path.join(art, file), 'utf8').match(/<g\b[^>]*data-parent=[^>]*>/g).map(tag => ({
  id: attribute(tag, 'id'), parent: attribute(tag, 'data-parent'), at: numbers(attribute(tag, 'data-attach')), z: Number(attribute(tag, 'data-z')), file }));

// A figure consists of the parts of its look. "head" and "face" are one bone each, whichever picture they show.
function figure(name, face = 'happy') {
  const look = rig.looks.find(one => one.name === name);
  const own = { garment: [look && look.garment], head: [look ? look.head : 'head'], extra: look && look.extras, face: [`face-${face}`], sleeve: [] };
  const fill = look ? Object.entries(look.colours).map(([key, colour]) => `${rig.keyColours[key]}:${colour}`).join() : '';
  const pieces = [...sheetBones(look ? 'customer.svg' : 'chef.svg'), ...sheetBones('screens/parts.svg')]
    .filter(({ id }) => (own[id.split('-')[0]] || [id]).includes(id))
    .map(piece => ({ ...piece, fill,
      bone: /^head/.test(piece.id) ? 'head' : /^face|^extra-(glasses|shades)/.test(piece.id) ? 'face' : piece.id,
      picture: `${piece.file}#${look && look.longSleeves && /^arm-lower/.test(piece.id) ? 'sleeve-long' : piece.id}` }));
  const held = side => ({ bone: `held-${side}`, parent: `hand-${side}`, at: [0, 0], pivot: '0 30', z: 60 });
  return [{ bone: 'shadow', at: [4, 0], z: 0, picture: 'motion/parts.svg#shadow' }, { bone: 'root', at: [0, 0] }, ...pieces, held('near'), held('far')];
}
const station = (name, level) => Object.entries(book.rigs[name].bones).map(([bone, { on, at = '0 0', picture = '', pivot }], z) =>
  ({ bone, parent: on, at: numbers(at), z, pivot, picture: picture.replace('N', level) }));

// The matrix, order and opacity of a bone, each combined with its parent's.
const times = ([a, b, c, d, e, f], [A, B, C, D, E, F]) => [a * A + c * B, b * A + d * B, a * C + c * D, b * C + d * D, a * E + c * F + e, b * E + d * F + f];
function stand(bone, bones, state) {
  if (!bone) return { matrix: [1, 0, 0, 1, 0, 0], z: 0, alpha: 1 };
  const value = key => { const name = `${bone.bone}.${key}`; return name in state ? state[name] : rest(name); };
  const parent = stand(bones.find(one => one.bone === bone.parent), bones, state);
  const turn = (value('turn') * Math.PI) / 180, [x, y, size = 1] = bone.at;
  const sx = size * value('scale') * value('sx'), sy = size * value('scale') * value('sy');
  return {
    matrix: times(parent.matrix, [Math.cos(turn) * sx, Math.sin(turn) * sx, -Math.sin(turn) * sy, Math.cos(turn) * sy, x + value('x'), y + value('y')]),
    z: parent.z + value('z'), alpha: parent.alpha * value('alpha') };
}
function draw(bones, state) {
  return bones.map(bone => ({ ...bone, ...stand(bone, bones, state), order: bone.z + stand(bone, bones, state).z, pictures: words(book.pictures[state[bone.bone]] || bone.picture) }))
    .sort((a, b) => a.order - b.order)
    .map(({ matrix, alpha, pictures, pivot = '0 0', fill = '' }) => `<g transform="matrix(${matrix})" opacity="${alpha}">${pictures.map(one =>
      `<use href="${path.join(art, one)}" x="${-numbers(pivot)[0]}" y="${-numbers(pivot)[1]}" data-fill="${fill}"/>`).join('')}</g>`).join('');
}

// ---- Effects: a particle's position is a function of its age, so any moment can be drawn ----
const random = seed => { const x = Math.sin(seed * 127.1 + 11.7) * 43758.5453; return x - Math.floor(x); };
const blend = (a, b, f) => '#' + [1, 3, 5].map(i => Math.round(mix(parseInt(a.slice(i, i + 2), 16), parseInt(b.slice(i, i + 2), 16), f)).toString(16).padStart(2, '0')).join('');
function particles(fx, age, seed, target) {
  let drawn = '';
  for (let i = 0; i < fx.number; i++) {
    const chance = n => random(seed + i * 9.1 + n), even = ((i * 0.618) % 1 + chance(1) * 0.2) / 1.2; // evenly spread, but not regular
    const pick = (range = '0', f) => { const [a, b = a] = numbers(range); return mix(a, b, f); };
    const life = pick(fx.life, chance(2)), particleAge = age - ((fx.over || 0) * i) / fx.number;
    if (particleAge < 0 || particleAge >= life) continue;
    const now = (track, how = mix) => how(...around(keys(track), particleAge / life, 1, false));
    const [right = 0, down = 0] = numbers(fx.at), [wide = 0, high = 0] = numbers(fx.from), rimAngle = even * 2 * Math.PI;
    const angle = (pick(fx.angle, even) * Math.PI) / 180, distance = pick(fx.speed, chance(3)) * (fx.drag ? (1 - Math.exp(-fx.drag * particleAge)) / fx.drag : particleAge);
    let x = right + wide * (fx.edge ? Math.cos(rimAngle) : chance(4) * 2 - 1) + Math.cos(angle) * distance + (fx.sway || 0) * Math.sin(particleAge * 5 + i * 2);
    let y = down + high * (fx.edge ? Math.sin(rimAngle) : chance(5) * 2 - 1) + Math.sin(angle) * distance + ((fx.gravity || 0) * particleAge * particleAge) / 2;
    if (target) { const f = eases.in(particleAge / life); x = mix(x, target[0], f); y = mix(y, target[1], f); }
    const size = now(fx.size || '0:1'), flip = fx.flip ? Math.cos(particleAge * fx.flip * 2 * Math.PI + i) : 1, pictures = words(fx.picture);
    drawn += `<g transform="translate(${x} ${y})rotate(${pick(fx.turn, chance(6)) + pick(fx.spin, chance(7)) * particleAge})scale(${size * flip} ${size})" opacity="${now(fx.alpha || '0:1')}">`
      + `<use href="${path.join(art, pictures[i % pictures.length])}" data-fill="${fx.colour ? `#ffffff:${now(fx.colour, blend)}` : ''}"/></g>`;
  }
  return drawn;
}

// The events of a clip and of all clips below it, in the clip's own time. A loop repeats them.
const events = (clip, speed = 1) => [
  ...keys(clip.events).map(({ time, value, more }) => ({ name: value, places: words(more), time: time / speed, period: clip.loop ? clip.time / speed : Infinity })),
  ...clip.below.flatMap(below => events(below, speed * clip.speed))];

// ---- Film ----
function row(text) {
  const [, subject, names, swaps] = text.match(/^([\w-]+):([\w+-]+)@?(.*)$/);
  const pictures = Object.fromEntries(words(swaps).map(one => one.split('=')));
  const person = subject === 'chef' || rig.looks.some(look => look.name === subject);
  const level = (names.match(/^lv(\d)/) || [0, 1])[1];
  const manner = book.manners[person ? book.people[subject] : `lv${level}`] || {};
  const clips = names.split('+').map(name => effects[name] ? { time: Math.max(...numbers(effects[name].life)) + (effects[name].over || 0), below: [], size: 1, speed: 1, events: `0:${name} body` }
    : find(subject === 'chef' ? 'chef' : person ? 'customer' : book.rigs[subject].clips, manner[name] || name));
  const clip = together(clips, manner);
  const bones = state => (person ? figure(subject, state.face) : station(subject, level));
  const positionOf = (name, t) => { const state = pose(clip, t, pictures), all = bones(state); return stand(all.find(bone => bone.bone === name), all, state).matrix.slice(4); };
  const effectsAt = (t, behind) => events(clip).filter(({ name }) => effects[name] && !effects[name].behind === !behind).map(({ name, places: [from, to], time, period }, n) => {
    const [x, y] = positionOf(from, time), target = to && positionOf(to, time).map((v, i) => v - [x, y][i]);
    let drawn = '';
    for (let age = t - time; age < 3; age += period) if (age >= 0) drawn += particles(effects[name], age, n + 1, target);
    return `<g transform="translate(${x} ${y})">${drawn}</g>`;
  }).join('');
  const frame = t => { const state = pose(clip, t, pictures); return effectsAt(t, true) + draw(bones(state), { ...state, face: '' }) + effectsAt(t, false); };
  return { title: `${subject} ${names}`, ground: person ? ['#fff0d6', '#f9d9ab'] : ['#a9dcd3', '#93cdc3'], time: clip.time, loop: clip.loop, frame, box: person ? [250, 390, 362] : numbers(book.rigs[subject].box) };
}

// Draws the frames of a clip side by side, one row per clip.
async function film(out, rows, count, scale, label) {
  const width = Math.max(...rows.map(one => one.box[0]));
  const left = label ? 150 : 0;
  let y = 0, body = '';
  for (const { title, ground, time, loop, frame, box: [, height, floor] } of rows) {
    body += `<rect y="${y}" width="100%" height="${floor}" fill="${ground[0]}"/><rect y="${y + floor}" width="100%" height="${height - floor}" fill="${ground[1]}"/>`;
    for (let i = 0; i < count; i++) {
      const t = (time * i) / (loop ? count : count - 1);
      body += `<svg x="${left + i * width}" y="${y}" width="${width}" height="${height}" viewBox="${-width / 2} ${-floor} ${width} ${height}">${frame(t)}</svg>`;
      if (label) body += `<text x="${left + i * width + 10}" y="${y + height - 8}" font-family="'Baloo 2'" font-weight="700" font-size="15" fill="#7a3b22">${t.toFixed(2)}</text>`;
    }
    if (label) body += `<text x="12" y="${y + 26}" font-family="'Baloo 2'" font-weight="800" font-size="20" fill="#7a3b22">${title.split(/ |(?=\+)/).map(part => `<tspan x="12" dy="1em">${part}</tspan>`).join('')}</text>`;
    y += height;
  }
  fs.writeFileSync(`${out}.svg`, `<svg xmlns="http://www.w3.org/2000/svg" width="${left + width * count}" height="${y}" viewBox="0 0 ${left + width * count} ${y}">${body}</svg>`);
  await render(`${out}.svg`, out, { scale });
  return [width * scale, y * scale];
}

async function play(args) {
  const option = (name, other) => (args.includes(name) ? Number(args.splice(args.indexOf(name), 2)[1]) : other);
  const count = option('--frames', 10), scale = option('--scale', 1), [out, ...rows] = args;
  if (!out.endsWith('.gif')) return film(out, rows.map(row), count, scale, true);
  const one = row(rows[0]), strip = `${out}.png`, number = Math.round(one.time * 25);
  const [width, height] = (await film(strip, [one], number, scale, false)).map(Math.round);
  const frames = await Promise.all(Array.from({ length: number }, (_, i) => sharp(strip).extract({ left: i * width, top: 0, width, height }).png().toBuffer()));
  await sharp(frames, { join: { animated: true } }).gif({ delay: 40 }).toFile(out);
  fs.unlinkSync(strip);
}

module.exports = { eases, keys, poses, rest, find, pose, row, figure, book, effects };
if (require.main === module) play(process.argv.slice(2));
