// Converts content/audio/slots.json, which is written for people, into the lookup tables of the game. The game plays
// a sound by its slot (a number) in a list, or by a name.
//   lists    {list: [the clip in each slot]}; each guest has a list of their own, with the clips of their voice
//   names    {name: clip}
// `clips` are the names of all clips in content/audio. Throws if slots.json uses others, or doesn't use all of them.
function compileSlots(slotTable, clips) {
  const lists = {}, names = {};
  // In the clips of guests, such as "guests/VOICE_hello1", VOICE stands for the name of a voice.
  const addList = (name, rows, voice = '') => {
    lists[name] = Array(Math.max(...rows.map(row => row.slot)) + 1).fill('');
    for (const { slot, clip } of rows) lists[name][slot] = clip.replace('VOICE', voice);
  };
  for (const name of ['LstSounds', 'SoundGamePlay1', 'cookingSound']) addList(name, slotTable[name]);
  for (const [voice, figures] of Object.entries(slotTable.voices))
    for (const figure of figures) addList(figure, slotTable.guests, voice);
  for (const { name, clip } of slotTable.named) names[name] = clip;

  // `sources` lists the clips that scenes name directly, in SoundSource components.
  const used = new Set([...Object.values(lists).flat(), ...Object.values(names), ...slotTable.sources.map(row => row.clip)]);
  used.delete('');
  const missing = [...used].filter(clip => !clips.includes(clip)), unused = clips.filter(clip => !used.has(clip));
  if (missing.length) throw new Error(`slots.json uses ${missing.join(', ')}, which content/audio doesn't contain`);
  if (unused.length) throw new Error(`slots.json doesn't use ${unused.join(', ')}`);
  return { lists, names };
}

module.exports = { compileSlots };
