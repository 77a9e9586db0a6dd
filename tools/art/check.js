// Checks the output of skeletons.js: all pictures exist, clips move only existing bones, and everything moves as in player.js.
const player = require('./player.js');

const mix = (a, b, f) => a + (b - a) * f;
const rest = key => (/\.(scale|sx|sy|alpha)$/.test(key) ? 1 : 0);

function around(track, t, { time: length, loop }) {
  const next = track.findIndex(([time]) => time > t), last = track[track.length - 1];
  if (!loop && next < 0) return [last[1], last[1], 0];
  if (!loop && next === 0) return [track[0][1], track[0][1], 0];
  const a = next > 0 ? track[next - 1] : last, b = next < 0 ? track[0] : track[next];
  const span = b[0] - a[0] + (b[0] <= a[0] ? length : 0), elapsed = t - a[0] + (t < a[0] ? length : 0);
  return [a[1], b[1], span > 0 ? player.eases[b[2] || 'soft'](elapsed / span) : 0];
}

function play(book, family, name, t, state = {}, stretch = 1) {
  const clip = book.clips[family][name], { on = [], speed = 1, size = 1, pose, moves = {}, pictures = {} } = clip;
  for (const below of on) state = play(book, family, below, t * speed, state, stretch * size);
  state = { ...state };
  t = clip.loop ? t % clip.time : Math.min(t, clip.time);
  const under = key => state[key] ?? rest(key);
  if (pose) {
    const [from, to, f] = around(pose, t, clip), a = book.poses[from] || {}, b = book.poses[to] || {};
    for (const key of Object.keys({ ...a, ...b })) state[key] = mix(a[key] ?? under(key), b[key] ?? under(key), f);
  }
  for (const [key, track] of Object.entries(moves)) { const [a, b, f] = around(track, t, clip); state[key] = under(key) + mix(a, b, f) * stretch * size; }
  for (const [bone, track] of Object.entries(pictures)) { const [word] = around(track, t, clip); if (word !== '-') state[bone] = word; }
  return state;
}

// Pictures that figures, clips and effects refer to but that don't exist.
function missingPictures({ figures, pictures }, effects, drawn) {
  const ofBone = ({ picture, levels = [], words = {} }) => [picture, ...levels, ...Object.values(words)];
  const named = [
    ...Object.entries(figures).flatMap(([name, figure]) => figure.bones.flatMap(bone => ofBone(bone).map(one => [`${name}, bone ${bone.name}`, one]))),
    ...Object.entries(pictures).map(([word, picture]) => [`the word ${word}`, picture]),
    ...Object.entries(effects).flatMap(([name, effect]) => effect.pictures.map(one => [`effect ${name}`, one]))];
  return named.filter(([, picture]) => picture && !drawn.has(picture)).map(([user, picture]) => `${user}: there is no picture ${picture}`);
}

// Bones that a clip moves although no figure that plays it has them, and words without a picture. Chef and guests share clips.
function missingBones({ figures, clips, pictures }) {
  const sharedFamilies = ['chef', 'customer'], canPlay = (family, figure) => figure.clips === family || sharedFamilies.includes(family) && sharedFamilies.includes(figure.clips);
  return Object.entries(clips).flatMap(([family, list]) => {
    const bones = Object.values(figures).filter(figure => canPlay(family, figure)).flatMap(figure => figure.bones);
    const names = new Set(bones.map(bone => bone.name));
    const words = new Set(['-', ...Object.keys(pictures), ...bones.flatMap(bone => Object.keys(bone.words || {}))]);
    return Object.entries(list).flatMap(([name, { moves = {}, pictures: swaps = {} }]) => {
      const moved = [...Object.keys(moves).map(key => key.split('.')[0]), ...Object.keys(swaps)], shown = Object.values(swaps).flat().map(([, word]) => word);
      return [...moved.filter(bone => !names.has(bone)).map(bone => `${family} ${name}: no figure has a bone ${bone}`),
        ...shown.filter(word => !words.has(word)).map(word => `${family} ${name}: there is no picture for the word ${word}`)];
    });
  });
}

function wrongMoves(book) {
  const faults = [];
  for (const [family, clips] of Object.entries(book.clips))
    for (const name of Object.keys(clips).filter(one => !one.endsWith('~'))) {
      const level = (/^lv(\d)/.exec(name) || [])[1], size = level ? player.book.manners[`lv${level}`].size : 1;
      const reference = player.find(family, name);
      if (Math.abs(reference.time - clips[name].time) > 1e-3 || !reference.loop !== !clips[name].loop) faults.push(`${family} ${name}: time or loop`);
      for (let t = 0.003; t < 2 * reference.time; t += 0.037) {
        const expected = player.pose(reference, t, {}, size), actual = play(book, family, name, t);
        for (const key of Object.keys({ ...expected, ...actual })) {
          const value = /\.(turn|y)$/.test(key) && expected[key] !== undefined ? -expected[key] : expected[key];
          if (typeof value === 'string' ? value !== actual[key] : !(Math.abs((value ?? rest(key)) - (actual[key] ?? rest(key))) < 0.02)) {
            faults.push(`${family} ${name} at ${t.toFixed(3)}: ${key} is ${actual[key]}, not ${value}`);
            t = Infinity;
            break;
          }
        }
      }
    }
  return faults;
}

module.exports = { faultsOf: (book, effects, drawn) => [...missingPictures(book, effects, drawn), ...missingBones(book), ...wrongMoves(book)] };
