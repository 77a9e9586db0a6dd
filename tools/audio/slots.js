// Converts content/audio/slots.json, which is written for people, into the lookup table of the game: {list: clips}. A
// clip's index is its slot. Each look of a guest, such as "granny", has its own list.
// `clips` are the names of all clips in content/audio. Throws if slots.json uses others, or doesn't use all of them.
function compileSlots(slotTable, clips) {
  const lists = {};
  // In the clips of guests, such as "guests/VOICE_hello1", VOICE stands for the name of a voice.
  const addList = (name, rows, voice = '') => {
    lists[name] = Array(Math.max(...rows.map(row => row.slot)) + 1).fill('');
    for (const { slot, clip } of rows) lists[name][slot] = clip.replace('VOICE', voice);
  };
  for (const name of ['LstSounds', 'SoundGamePlay1', 'cookingSound']) addList(name, slotTable[name]);
  for (const [voice, looks] of Object.entries(slotTable.voices))
    for (const look of looks) addList(look, slotTable.guests, voice);

  // `sources` lists clips that need no slot, such as those of SoundSource components in scenes.
  const used = new Set([...Object.values(lists).flat(), ...slotTable.sources.map(row => row.clip)]);
  used.delete('');
  const missing = [...used].filter(clip => !clips.includes(clip));
  const unused = clips.filter(clip => !used.has(clip));
  if (missing.length) throw new Error(`slots.json uses ${missing.join(', ')}, which content/audio doesn't contain`);
  if (unused.length) throw new Error(`slots.json doesn't use ${unused.join(', ')}`);
  return lists;
}

module.exports = { compileSlots };
