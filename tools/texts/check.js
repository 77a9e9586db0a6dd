// Checks the texts in content/texts: whether each exists in all languages, is short enough, and follows the
// typographical rules. Also lists the translations that haven't followed a change of the English text.
//   node tools/texts/check.js [--fix-line-breaks]
// With that option, it first renews the invisible characters in th, ja, zh, ru and fr.json that control where a line
// may break (line-breaks.js).
const fs = require('fs');
const path = require('path');
const readJsonFile = require('../read-json.js');
const { codePointsIn, fontFiles } = require('./fonts.js');
const { renewLineBreaks } = require('./line-breaks.js');
const { findOutdated } = require('./outdated.js');

// Text keys that must never be renamed or removed, even if the game doesn't use them; 3-5 means 3, 4, 5.
const permanentKeys =
  `Tip1-24 Update5 Push1-6 Daily1-7,9,11 Spin1-2 Map1-3 Mission0-8,10-12,14,16-18,21,23,31-33,40,47-49,55
  Mission57-62,68,75-77,80,82-83,85-88,90,95 MoreCard0-2 AchieName1-33 AchieContent1-33 Gamewin1 Decorate2-3,5-6 Unlockatlevel1
  Level1 TargetMode1-2 Levscreen3,5-9 InfoX2 Boost1,5-6,10-11 Shop6-8,10-11 IAP1-7,11,21-22 Tus1-55 TusDecorate9,11,16,19
  2nd1-5 nmc3 nmt3 PopupHeart2 F10-11,15,25,28-29,32-33 Up3,10-11,13,51 UP14-18 UpDonut1-8 Res3_Up1-12 UpBurger1-13
  UpSeafood1-3,5-11,13-15 CakeUp1-9,13-15 Res9Up1-3,5-10,12-14 UpBBQ1-2,5-11,13-14 UpKFC1-3,5-14 UpPizza1-15`
    .split(/\s+/)
    .flatMap(keys => {
      const [, prefix, numbers] = keys.match(/^(.*?)(\d+(?:[-,]\d+)*)$/);
      return numbers.split(',').flatMap(range => {
        const [first, last = first] = range.split('-').map(Number);
        return Array.from({ length: last - first + 1 }, (_, i) => prefix + (first + i));
      });
    })
    .concat(
      `All AllComplete BeatLevels Buy BuyBoost Close Collect CollectCupCake CompleteDecorate CompleteRes Congrat
  DecorateRes Download Downloading EarnCard EarnKey Enter Find Full IAP8New InfoCOIN InfoDISH InfoLIKE InfoNoBurn KeepPlay
  Kitchens LetGo Min Mission PigContent Play Reward Reward_new_rest Soup SoupPot UnlockRest Unlock_new_level Upgrade WatchAds
  WatchContent Youhave YouhaveBoost`.split(/\s+/),
      ['cupcake 8', 'cupcake6', 'New Restaurant', 'Time up', 'Unlock New World'],
    );

// Texts that quote another text and must use its words (compared by their stems, because some languages inflect
// them): the key of the text, then that of the quoted one.
const quotedKeys = {
  TusMap3: 'Play',
  TusMap5: 'Upgrade',
  TusMap7: 'Upgrade',
  TusDecorate13: 'Mission0',
  InfoX2: 'Boost4',
  InfoNoBurn: 'Boost2',
  Tip4: 'Boost2',
  Tip5: 'Boost4',
  Tip6: 'Boost1',
  TutorialSpeed: 'Boost1',
  TutorialPatience: 'Boost10',
  TutorialFastCook: 'Boost11',
  TusMap8: 'Boost2',
  TusMap9: 'Boost3',
  TusMap10: 'Boost4',
  AchieContent7: 'Boost7',
  AchieContent8: 'Boost8',
  AchieContent10: 'ResName1',
  AchieContent16: 'ResName2',
  AchieContent13: 'ResName3',
  AchieContent28: 'ResName4',
  AchieContent26: 'ResName4',
  AchieContent29: 'ResName5',
  AchieContent30: 'ResName5',
  AchieContent31: 'ResName6',
  AchieContent33: 'ResName6',
  AchieContent19: 'ResName7',
  AchieContent21: 'ResName8',
  AchieContent22: 'ResName8',
  AchieContent24: 'ResName9',
  AchieContent25: 'ResName9',
};

// Typographical errors: [pattern, description], in all languages and in single ones.
const commonErrors = [
  [/['"]/, 'a straight quotation mark'],
  [/^\s|\s$|  /, 'an unnecessary space'],
  [/\.\.\./, 'three dots instead of …'],
];
const quotationMarks = { de: '„“', fr: '«»', ru: '«»', ja: '「」' }; // “” in the others
const lineBreakHint = '(to fix it, run: node tools/texts/check.js --fix-line-breaks)';
// A line must be able to break after at most 16 characters in Japanese, 24 in Thai and 9 in Chinese.
const languageErrors = {
  fr: [[/[^\u00a0!?][!?:;»]|«[^\u00a0]/, `punctuation without its no-break space ${lineBreakHint}`]],
  ja: [
    [/[!?,.:;()]/, 'half-width punctuation'],
    [/。」/, '。 before 」'],
    [/[！？][^！？」）\u3000]/, '！ or ？ without a full-width space after it'],
    [/[^\u200b\u3000 、。！？：]{17}/, `no place where the line may break ${lineBreakHint}`],
  ],
  ko: [[/[。，！？：]/, 'full-width punctuation']],
  ru: [[/(?<![\p{L}\d])\p{L} /u, `a one-letter word at which the line may break ${lineBreakHint}`]],
  th: [[/[\u0e00-\u0e7f]{25}/, `no place where the line may break ${lineBreakHint}`]],
  zh: [
    [/[!?,.:;()]/, 'half-width punctuation'],
    [/[一-龠]{10}/, `no place where the line may break ${lineBreakHint}`],
  ],
};

const textsFolder = path.join(__dirname, '../../content/texts');
const languages = fs
  .readdirSync(textsFolder)
  .filter(name => /^..\.json$/.test(name))
  .map(name => name.slice(0, 2));
const readText = name => fs.readFileSync(path.join(textsFolder, name), 'utf8');
const readJson = name => readJsonFile(path.join(textsFolder, name));
// The text as players see it, with 000 for each placeholder.
const plainText = text =>
  text
    .replace(/<[^>]+>/g, '')
    .replace(/\{\d\}/g, '000')
    .replace(/\u200b/g, '');

// Approximate width in Latin letters: an East Asian character counts as 1.8, a combining mark as nothing.
function widthOf(text) {
  let width = 0;
  for (const character of plainText(text)) {
    if (/\p{M}/u.test(character)) continue;
    width += /[\u1100-\u11ff\u2e80-\ua4cf\uac00-\ud7a3\uf900-\ufaff\uff00-\uff60]/u.test(character) ? 1.8 : 1;
  }
  return width;
}
const placeholdersAndTags = text => (text.match(/\{[^}]*\}?|<[^>]*>?/g) || []).sort().join(' ');
// The approximate stem of each word: all but its last three letters, and at least its first three.
const wordStems = text =>
  plainText(text)
    .toLowerCase()
    .split(/[\s-]+/)
    .map(word => word.slice(0, Math.max(3, word.length - 3)));

// JSON.parse keeps only the last of several equal text keys, so this searches the file itself.
function findRepeatedKeys(name) {
  const textKeys = [...readText(name).matchAll(/^\s*"((?:[^"\\]|\\.)+)":/gm)].map(match => match[1]);
  return textKeys.filter((textKey, i) => textKeys.indexOf(textKey) < i);
}

if (process.argv[2] === '--fix-line-breaks')
  for (const language of ['th', 'ja', 'zh', 'ru', 'fr'])
    fs.writeFileSync(
      path.join(textsFolder, `${language}.json`),
      renewLineBreaks(language, readText(`${language}.json`)),
    );

const english = readJson('en.json');
const context = readJson('context.json');
const supportedCharacters = new Set(fontFiles().flatMap(font => [...codePointsIn(font)]));
const problems = [];

for (const textKey of permanentKeys)
  if (!(textKey in english)) problems.push(`en.json: ${textKey} is missing, but must not be renamed or removed`);
for (const textKey of Object.keys(context))
  if (!(textKey in english)) problems.push(`context.json: ${textKey} is not in en.json`);
for (const textKey of Object.keys(english))
  if (!(context[textKey] && context[textKey].room))
    problems.push(`context.json: ${textKey} has no "room" (its maximum length)`);

for (const language of languages) {
  const name = `${language}.json`;
  const texts = readJson(name);
  const report = (textKey, problem) => problems.push(`${name}: ${textKey} ${problem}: ${texts[textKey]}`);
  for (const textKey of findRepeatedKeys(name)) report(textKey, 'occurs twice');
  for (const textKey of Object.keys(texts)) if (!(textKey in english)) report(textKey, 'is not in en.json');

  const keyOfEnglishName = {};
  const keyOfText = {};
  for (const [textKey, englishText] of Object.entries(english)) {
    const text = texts[textKey];
    const { room: maxLength, where: screen } = context[textKey] || {};
    if (typeof text !== 'string' || !text.trim()) {
      report(textKey, 'is missing or empty');
      continue;
    }
    if (placeholdersAndTags(text) !== placeholdersAndTags(englishText))
      report(textKey, 'has other placeholders or tags than the English text');
    for (const character of plainText(text))
      if (!supportedCharacters.has(character.codePointAt(0)) && character !== '\n')
        report(textKey, `has ${character}, which no font contains`);
    const marks = quotationMarks[language] || '“”';
    const foreignMark = [...text].find(character => '“”„«»「」'.includes(character) && !marks.includes(character));
    if (foreignMark) report(textKey, `has ${foreignMark} instead of ${marks}`);
    const maxWidth = (maxLength * 4) / 3; // the game can shrink texts a little
    if (widthOf(text) > maxWidth)
      report(textKey, `is too long (${Math.ceil(widthOf(text))} Latin letters instead of ${Math.floor(maxWidth)})`);
    const textWithBreaks = text.replace(/<[^>]+>|\{\d\}/g, '0'); // plainText would remove the line break characters
    for (const [pattern, description] of [...commonErrors, ...(languageErrors[language] || [])])
      if (pattern.test(textWithBreaks)) report(textKey, `has ${description}`);
    if (quotedKeys[textKey]) {
      const quotedText = texts[quotedKeys[textKey]];
      const lowerCaseText = plainText(text).toLowerCase();
      if (!wordStems(quotedText).every(stem => lowerCaseText.includes(stem)))
        report(textKey, `does not use the words of ${quotedKeys[textKey]} (${quotedText})`);
    }
    // Names that are equal in English must be equal in every language.
    if (/^Upgrades:/.test(screen)) {
      const firstKey = (keyOfEnglishName[englishText] ??= textKey);
      if (texts[firstKey] !== text)
        report(textKey, `names the same thing differently from ${firstKey} (${texts[firstKey]})`);
    }
    if (/^(Tip|Push|AchieName|Outfit)\d/.test(textKey)) {
      if (keyOfText[text]) report(textKey, `repeats ${keyOfText[text]}`);
      keyOfText[text] = textKey;
    }
  }
}

const outdated = Object.entries(findOutdated(textsFolder, english, languages));
for (const [textKey, oldTexts] of outdated)
  console.log(`${textKey} has changed in English. Check its translations: ${Object.keys(oldTexts).join(', ')}
  was: ${Object.values(oldTexts)[0]}
  now: ${english[textKey]}`);
// The build shows only the last line.
const hint = outdated.length ? `, but ${outdated.length} changed in English only: see node tools/texts/check.js` : '';
console.log(
  problems.join('\n') || `${languages.length} languages, ${Object.keys(english).length} text keys: no problems${hint}`,
);
process.exitCode = problems.length ? 1 : 0;
