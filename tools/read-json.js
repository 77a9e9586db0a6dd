// Reads a JSON file. An error in it names the file and the line.
const { spawnSync } = require('child_process');
const fs = require('fs');
const path = require('path');

module.exports = function readJson(file) {
  const text = fs.readFileSync(file, 'utf8').replace(/^\ufeff/, ''); // some editors begin files with this mark
  try {
    return JSON.parse(text);
  } catch (error) {
    // Python names the line of every error, Node 20 and later only that of some.
    const { stderr } = spawnSync('python3', ['-m', 'json.tool'], { input: text, encoding: 'utf8' });
    throw new Error(`${path.relative('', file)}: ${stderr.trim() || error.message}`);
  }
};
