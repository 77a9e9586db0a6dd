// Finds the game's fonts, which come from the npm packages @expo-google-fonts/..., and lists the characters in them.
const fs = require('fs');
const path = require('path');

// The name of each package, and the files of it that the game uses.
const fontPackages = {
  'baloo-2': ['800ExtraBold/Baloo2_800ExtraBold', '700Bold/Baloo2_700Bold'], // Latin
  // Japanese, Cyrillic
  'm-plus-rounded-1c': ['900Black/MPLUSRounded1c_900Black', '800ExtraBold/MPLUSRounded1c_800ExtraBold'],
  mitr: ['600SemiBold/Mitr_600SemiBold'], // Thai
  jua: ['400Regular/Jua_400Regular'], // Korean
  'noto-sans-sc': ['800ExtraBold/NotoSansSC_800ExtraBold'], // Chinese
};

const packageFolder = name => path.dirname(require.resolve(`@expo-google-fonts/${name}/package.json`));
const fontFiles = () =>
  Object.entries(fontPackages).flatMap(([name, files]) =>
    files.map(file => path.join(packageFolder(name), `${file}.ttf`)),
  );

// The code points in the "cmap" table of a TrueType file, read from its subtable for all of Unicode (format 12) if it
// has one, otherwise from the 16-bit subtable (format 4).
function codePointsIn(file) {
  const data = fs.readFileSync(file);
  const codePoints = new Set();
  const tableEntries = Array.from({ length: data.readUInt16BE(4) }, (_, i) => 12 + 16 * i);
  const cmap = data.readUInt32BE(tableEntries.find(entry => data.toString('latin1', entry, entry + 4) === 'cmap') + 8);
  const subtables = Array.from(
    { length: data.readUInt16BE(cmap + 2) },
    (_, i) => cmap + data.readUInt32BE(cmap + 8 + 8 * i),
  );
  const format12 = subtables.find(subtable => data.readUInt16BE(subtable) === 12);
  const format4 = subtables.find(subtable => data.readUInt16BE(subtable) === 4);
  const addRange = (first, last) => {
    for (let codePoint = first; codePoint <= last; codePoint++) codePoints.add(codePoint);
  };
  if (format12) {
    for (let i = 0; i < data.readUInt32BE(format12 + 12); i++)
      addRange(data.readUInt32BE(format12 + 16 + 12 * i), data.readUInt32BE(format12 + 20 + 12 * i));
  } else {
    const rangeBytes = data.readUInt16BE(format4 + 6); // two for each range
    for (let i = 0; i < rangeBytes; i += 2)
      addRange(data.readUInt16BE(format4 + 16 + rangeBytes + i), data.readUInt16BE(format4 + 14 + i));
  }
  return codePoints;
}

module.exports = { fontFiles, codePointsIn };
