// Finds texts whose English has changed since they were last translated. Reads the history in git.
const { execFileSync } = require('child_process');

// At this time all translations fitted the English texts. If all that are listed since then still fit, move it to now.
const lastReview = '2026-12-31 14:50 +0000';

// Changes of punctuation, spaces and capitals need no new translation.
const wordsOf = text => text.toLowerCase().replace(/[\p{P}\p{Z}\p{C}]/gu, '');

// Returns { text key: { language: the English text that it still translates } }.
function findOutdated(textsFolder, english, languages) {
  const git = (...command) =>
    execFileSync('git', command, { cwd: textsFolder, encoding: 'utf8', stdio: ['ignore', 'pipe', 'ignore'] });
  const englishAt = {}; // by commit
  const outdated = {};
  for (const language of languages.filter(code => code !== 'en')) {
    let lines; // each after the commit that changed it last, or after zeros if that change isn't committed yet
    try {
      lines = git('blame', '-s', '-l', `--since=${lastReview}`, `${language}.json`);
    } catch {
      continue; // a new language, or source code without its history
    }
    for (const [, commit, textKey] of lines.matchAll(/^\^?(\w+) +\d+\) *"(.+?)": /gm)) {
      if (/^0+$/.test(commit)) continue;
      englishAt[commit] ??= JSON.parse(git('show', `${commit}:./en.json`).replace(/^\ufeff/, '')); // as in read-json.js
      const oldText = englishAt[commit][textKey];
      if (oldText && english[textKey] && wordsOf(oldText) !== wordsOf(english[textKey]))
        (outdated[textKey] ??= {})[language] = oldText;
    }
  }
  return outdated;
}

module.exports = { findOutdated };
