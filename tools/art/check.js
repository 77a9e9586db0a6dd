// Checks the output of skeletons.js: all pictures exist, clips move only existing bones, and the motion is the
// same as in animation.js, which is the reference. README.md describes the format of the output. Clips name pictures
// by words, such as "donut".
const animation = require('./animation.js');

const { defaultValue } = animation;
const mix = (a, b, fraction) => a + (b - a) * fraction;

// Returns [value of the keyframe before time t, value of the one after it, eased progress between them]. This is
// keyframesAt() of animation.js for compiled keyframes: [time, value, ease].
function keyframesAt(track, t, { time: duration, loop }) {
  const next = track.findIndex(([time]) => time > t);
  const last = track[track.length - 1];
  if (!loop && next < 0) return [last[1], last[1], 0];
  if (!loop && next === 0) return [track[0][1], track[0][1], 0];
  const from = next > 0 ? track[next - 1] : last;
  const to = next < 0 ? track[0] : track[next];
  const interval = to[0] - from[0] + (to[0] <= from[0] ? duration : 0);
  const elapsed = t - from[0] + (t < from[0] ? duration : 0);
  return [from[1], to[1], interval > 0 ? animation.eases[to[2] || 'soft'](elapsed / interval) : 0];
}

// Returns the state of a figure, such as {"head.turn": 3}, at time t of a clip. This is applyClip() of animation.js
// for compiled clips.
function applyClip(skeletons, family, name, t, state = {}, parentSize = 1) {
  const clip = skeletons.clips[family][name];
  const { on = [], speed = 1, size = 1, pose, moves = {}, pictures = {} } = clip;
  for (const lowerClip of on) state = applyClip(skeletons, family, lowerClip, t * speed, state, parentSize * size);
  state = { ...state };
  t = clip.loop ? t % clip.time : Math.min(t, clip.time);
  const baseValue = key => state[key] ?? defaultValue(key);
  if (pose) {
    const [from, to, fraction] = keyframesAt(pose, t, clip);
    const fromPose = skeletons.poses[from] || {};
    const toPose = skeletons.poses[to] || {};
    for (const key of Object.keys({ ...fromPose, ...toPose }))
      state[key] = mix(fromPose[key] ?? baseValue(key), toPose[key] ?? baseValue(key), fraction);
  }
  for (const [key, track] of Object.entries(moves)) {
    const [from, to, fraction] = keyframesAt(track, t, clip);
    state[key] = baseValue(key) + mix(from, to, fraction) * parentSize * size;
  }
  for (const [bone, track] of Object.entries(pictures)) {
    const [word] = keyframesAt(track, t, clip);
    if (word !== '-') state[bone] = word; // "-" keeps the picture of the clips below
  }
  return state;
}

// Pictures that don't exist although figures, clips or effects refer to them.
function findMissingPictures({ figures, pictures }, effects, existingPictures) {
  const picturesOfBone = ({ picture, levels = [], words = {} }) => [picture, ...levels, ...Object.values(words)];
  const references = [
    ...Object.entries(figures).flatMap(([name, figure]) =>
      figure.bones.flatMap(bone => picturesOfBone(bone).map(picture => [`${name}, bone ${bone.name}`, picture])),
    ),
    ...Object.entries(pictures).map(([word, picture]) => [`the word ${word}`, picture]),
    ...Object.entries(effects).flatMap(([name, effect]) => effect.pictures.map(picture => [`effect ${name}`, picture])),
  ];
  return references
    .filter(([, picture]) => picture && !existingPictures.has(picture))
    .map(([user, picture]) => `${user}: there is no picture ${picture}`);
}

// Bones that a clip moves although no figure that plays it has them, and words that stand for no picture. Chef and
// guests share clips.
function findUnknownBonesAndWords({ figures, clips, pictures }) {
  const sharedFamilies = ['chef', 'customer'];
  const canPlay = (family, figure) =>
    figure.clips === family || (sharedFamilies.includes(family) && sharedFamilies.includes(figure.clips));
  return Object.entries(clips).flatMap(([family, familyClips]) => {
    const bones = Object.values(figures)
      .filter(figure => canPlay(family, figure))
      .flatMap(figure => figure.bones);
    const boneNames = new Set(bones.map(bone => bone.name));
    const knownWords = new Set([
      '-',
      ...Object.keys(pictures),
      ...bones.flatMap(bone => Object.keys(bone.words || {})),
    ]);
    return Object.entries(familyClips).flatMap(([name, { moves = {}, pictures: pictureTracks = {} }]) => {
      const usedBones = [...Object.keys(moves).map(key => key.split('.')[0]), ...Object.keys(pictureTracks)];
      const usedWords = Object.values(pictureTracks)
        .flat()
        .map(([, word]) => word);
      return [
        ...usedBones
          .filter(bone => !boneNames.has(bone))
          .map(bone => `${family} ${name}: no figure has a bone ${bone}`),
        ...usedWords
          .filter(word => !knownWords.has(word))
          .map(word => `${family} ${name}: there is no picture for the word ${word}`),
      ];
    });
  });
}

// Clips whose motion differs from animation.js. Compares them at moments that rarely coincide with keyframes.
function findDifferentMotion(skeletons) {
  const errors = [];
  for (const [family, clips] of Object.entries(skeletons.clips))
    for (const name of Object.keys(clips)) {
      if (name.endsWith('~')) continue; // a mirrored copy
      // The movements of stations grow with the upgrade level.
      const level = (/^lv(\d)/.exec(name) || [])[1];
      const size = level ? animation.motion.manners[`lv${level}`].size : 1;
      const reference = animation.findClip(family, name);
      if (Math.abs(reference.time - clips[name].time) > 1e-3 || Boolean(reference.loop) !== Boolean(clips[name].loop))
        errors.push(`${family} ${name}: time or loop differs from clips.json`);
      for (let t = 0.003; t < 2 * reference.time; t += 0.037) {
        const expectedState = animation.applyClip(reference, t, {}, size);
        const actualState = applyClip(skeletons, family, name, t);
        const differs = key => {
          const actual = actualState[key];
          const expected = expectedValue(expectedState, key);
          if (typeof expected === 'string') return expected !== actual;
          const difference = Math.abs((expected ?? defaultValue(key)) - (actual ?? defaultValue(key)));
          return !(difference < 0.02); // unlike >=, also true for NaN
        };
        const key = Object.keys({ ...expectedState, ...actualState }).find(differs);
        if (key) {
          const expected = expectedValue(expectedState, key);
          errors.push(`${family} ${name} at ${t.toFixed(3)} s: ${key} is ${actualState[key]} instead of ${expected}`);
          break;
        }
      }
    }
  return errors;
}
// In the drawings, y points down and angles are clockwise; in the compiled skeletons it is the other way round.
const expectedValue = (state, key) => (/\.(turn|y)$/.test(key) && state[key] !== undefined ? -state[key] : state[key]);

function findErrors(skeletons, effects, existingPictures) {
  return [
    ...findMissingPictures(skeletons, effects, existingPictures),
    ...findUnknownBonesAndWords(skeletons),
    ...findDifferentMotion(skeletons),
  ];
}

module.exports = { findErrors };
