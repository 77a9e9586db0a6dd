// Turns the table of content/audio/slots.json, made for people, into what the game looks things up in:
//   lists    clips by slot; guests have one list for each figure
//   names    further names of clips
// Throws when a clip of the table has no text, or a text no place in the table.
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
  const missing = [...used].filter(clip => !clips.includes(clip)), needless = clips.filter(clip => !used.has(clip));
  if (missing.length) throw new Error(`slots.json names ${missing.join(', ')}, which nobody wrote`);
  if (needless.length) throw new Error(`slots.json has no place for ${needless.join(', ')}`);
  return { lists, names };
}

module.exports = { gameSlots };
