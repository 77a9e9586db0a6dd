// Converts content/audio/slots.json, which is written for people, into the lookup tables of the game:
//   lists    clips by slot; guests have one list per figure
//   names    other names for clips
// Throws if a clip in the table has no text, or if a text is missing from the table.
function gameSlots(table, clips) {
  const lists = {}, names = {};
  const fill = (name, rows, voice = '') => {
    lists[name] = Array(Math.max(...rows.map(row => row.slot)) + 1).fill('');
    for (const { slot, clip } of rows) lists[name][slot] = clip.replace('VOICE', voice);
  };
  for (const name of ['LstSounds', 'SoundGamePlay1', 'cookingSound']) fill(name, table[name]);
  for (const [voice, figures] of Object.entries(table.voices))
    for (const figure of figures) fill(figure, table.guests, voice);
  for (const { name, clip } of table.named) names[name] = clip;

  const used = new Set([...Object.values(lists).flat(), ...Object.values(names), ...table.sources.map(row => row.clip)]);
  used.delete('');
  const missing = [...used].filter(clip => !clips.includes(clip)), unused = clips.filter(clip => !used.has(clip));
  if (missing.length) throw new Error(`slots.json names ${missing.join(', ')}, which have no text`);
  if (unused.length) throw new Error(`slots.json does not use ${unused.join(', ')}`);
  return { lists, names };
}

module.exports = { gameSlots };
