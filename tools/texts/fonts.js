// The game's font files, from the npm packages @expo-google-fonts/..., and the characters they contain.
const fs = require('fs');
const path = require('path');

const families = {   // package: the files that the game uses
  'baloo-2': ['800ExtraBold/Baloo2_800ExtraBold', '700Bold/Baloo2_700Bold'],
  'm-plus-rounded-1c': ['900Black/MPLUSRounded1c_900Black', '800ExtraBold/MPLUSRounded1c_800ExtraBold'],
  'mitr': ['600SemiBold/Mitr_600SemiBold'],
  'jua': ['400Regular/Jua_400Regular'],
  'zcool-kuaile': ['400Regular/ZCOOLKuaiLe_400Regular'],
};

const folder = name => path.dirname(require.resolve(`@expo-google-fonts/${name}/package.json`));
const fontFiles = () => Object.entries(families).flatMap(([name, files]) => files.map(file => path.join(folder(name), `${file}.ttf`)));

// The code points in the "cmap" table of a TrueType file, read from its subtable for all of Unicode (format 12) if it has one,
// otherwise from the 16-bit one (format 4).
function signsOf(file) {
  const data = fs.readFileSync(file), characters = new Set();
  const tables = Array.from({ length: data.readUInt16BE(4) }, (_, i) => 12 + 16 * i);
  const cmap = data.readUInt32BE(tables.find(at => data.toString('latin1', at, at + 4) === 'cmap') + 8);
  const subtables = Array.from({ length: data.readUInt16BE(cmap + 2) }, (_, i) => cmap + data.readUInt32BE(cmap + 8 + 8 * i));
  const full = subtables.find(at => data.readUInt16BE(at) === 12), basic = subtables.find(at => data.readUInt16BE(at) === 4);
  const add = (first, last) => { for (let character = first; character <= last; character++) characters.add(character); };
  if (full) {
    for (let i = 0; i < data.readUInt32BE(full + 12); i++) add(data.readUInt32BE(full + 16 + 12 * i), data.readUInt32BE(full + 20 + 12 * i));
  } else {
    const rangeBytes = data.readUInt16BE(basic + 6);   // two for each range of characters
    for (let i = 0; i < rangeBytes; i += 2) add(data.readUInt16BE(basic + 16 + rangeBytes + i), data.readUInt16BE(basic + 14 + i));
  }
  return characters;
}

module.exports = { fontFiles, signsOf };
