// Checks that every language file of content/texts matches en.json and context.json. The build runs it; by hand:
//   node tools/texts/check.js
// `node tools/texts/check.js breaks` first renews the marks in th, ja, zh and ru.json that show where a line may break.
const fs = require('fs');
const path = require('path');
const { withBreaks } = require('./breaks.js');
const { fontFiles, signsOf } = require('./fonts.js');

// Terms that the game looks up by exactly these names; 3-5 means 3, 4, 5. Never rename or remove one.
const lookedUp = `Tip1-17 Update5 Push1-6 Daily1-7,9,11 Spin1-2 Map1-3 Mission0-8,10-12,14,16-18,21,23,31-33,40,47-49,55
  Mission57-62,68,75-77,80,82-83,85-88,90,95 MoreCard0-2 AchieName1-33 AchieContent1-33 Gamewin1 Decorate2-3,5-6 Unlockatlevel1
  Level1 TargetMode1-2 Levscreen3,5-9 InfoX2 Boost1,5-6,10-11 Shop6-8,10-11 IAP1-7,11,21-22 Tus1-55 TusDecorate9,11,16,19
  2nd1-5 nmc3 nmt3 PopupHeart2 F10-11,15,25,28-29,32-33 Up3,10-11,13,51 UP14-18 UpDonut1-8 Res3_Up1-12 UpBurger1-13
  UpSeafood1-3,5-11,13-15 CakeUp1-9,13-15 Res9Up1-3,5-10,12-14 UpBBQ1-2,5-11,13-14 UpKFC1-3,5-14 UpPizza1-15`
  .split(/\s+/).flatMap(family => {
    const [, name, numbers] = family.match(/^(.*?)(\d+(?:[-,]\d+)*)$/).slice();
    return numbers.split(',').flatMap(part => {
      const [first, last = first] = part.split('-').map(Number);
      return Array.from({ length: last - first + 1 }, (_, i) => name + (first + i));
    });
  }).concat(`All AllComplete BeatLevels Buy BuyBoost Close Collect CollectCupCake CompleteDecorate CompleteRes Congrat
  DecorateRes Download Downloading EarnCard EarnKey Enter Find Full IAP8New InfoCOIN InfoDISH InfoLIKE InfoNoBurn KeepPlay
  Kitchens LetGo Min Mission PigContent Play Reward Reward_new_rest Soup SoupPot UnlockRest Unlock_new_level Upgrade WatchAds
  WatchContent Youhave YouhaveBoost`.split(/\s+/), ['cupcake 8', 'cupcake6', 'New Restaurant', 'Time up', 'Unlock New World']);

// Texts that quote another text and must use its words (compared by their stems, because some languages inflect them).
const quotes = { TusMap3: 'Play', TusMap5: 'Upgrade', TusMap7: 'Upgrade', TusDecorate13: 'Mission0', InfoX2: 'Boost4', InfoNoBurn: 'Boost2',
  Tip4: 'Boost2', Tip5: 'Boost4', Tip6: 'Boost1', TutorialSpeed: 'Boost1', TutorialPatience: 'Boost10', TutorialFastCook: 'Boost11', TusMap8: 'Boost2', TusMap9: 'Boost3', TusMap10: 'Boost4', AchieContent7: 'Boost7',
  AchieContent8: 'Boost8', AchieContent10: 'ResName1', AchieContent16: 'ResName2', AchieContent13: 'ResName3', AchieContent28: 'ResName4',
  AchieContent26: 'ResName4', AchieContent29: 'ResName5', AchieContent30: 'ResName5', AchieContent31: 'ResName6', AchieContent33: 'ResName6',
  AchieContent19: 'ResName7', AchieContent21: 'ResName8', AchieContent22: 'ResName8', AchieContent24: 'ResName9', AchieContent25: 'ResName9' };

// What the typography of a language forbids.
const everywhere = [[/['"]/, 'a straight quotation mark'], [/^\s|\s$|  /, 'an unnecessary space'], [/\.\.\./, 'three dots instead of …']];
const quotationMarks = { de: '„“', fr: '«»', ru: '«»', ja: '「」' };   // “” in the others
const typography = {
  fr: [[/[^\u00a0][!?:;»]|«[^\u00a0]/, 'punctuation without its no-break space']],
  ja: [[/[!?,.:;()]/, 'half-width punctuation'], [/。」/, '。 before 」'], [/[！？][^！？」）\u3000]/, '！ or ？ without a full-width space after it'],
    [/[^\u200b\u3000 、。！？：]{17}/, 'no place to break the line (run: node check.js breaks)']],
  ko: [[/[。，！？：]/, 'full-width punctuation']],
  ru: [[/(?<![\p{L}\d])\p{L} /u, 'a line that may end in a one-letter word (run: node check.js breaks)']],
  th: [[/[\u0e00-\u0e7f]{25}/, 'no place to break the line (run: node check.js breaks)']],
  zh: [[/[!?,.:;()]/, 'half-width punctuation'], [/[一-龠]{10}/, 'no place to break the line (run: node check.js breaks)']],
};

const file = name => path.join(__dirname, '../../content/texts', name);
const languages = fs.readdirSync(file('')).filter(name => /^..\.json$/.test(name)).map(name => name.slice(0, 2));
const read = name => JSON.parse(fs.readFileSync(file(name), 'utf8'));
const bare = text => text.replace(/<[^>]+>/g, '').replace(/\{\d\}/g, '000').replace(/\u200b/g, '');

// Width in Latin letters: an East Asian character counts almost two, a combining mark nothing.
function width(text) {
  let sum = 0;
  for (const character of bare(text)) {
    if (/\p{M}/u.test(character)) continue;
    sum += /[\u1100-\u11ff\u2e80-\ua4cf\uac00-\ud7a3\uf900-\ufaff\uff00-\uff60]/u.test(character) ? 1.8 : 1;
  }
  return sum;
}
const marks = text => (text.match(/\{[^}]*\}?|<[^>]*>?/g) || []).sort().join(' ');
const stems = text => bare(text).toLowerCase().split(/[\s-]+/).map(word => word.slice(0, Math.max(3, word.length - 3)));

// JSON.parse keeps only the last of several equal text keys, so this looks for repeated ones in the text.
function repeated(name) {
  const seen = new Set();
  return [...fs.readFileSync(file(name), 'utf8').matchAll(/^\s*"((?:[^"\\]|\\.)+)":/gm)]
    .map(found => found[1]).filter(textKey => seen.size === seen.add(textKey).size);
}

if (process.argv[2] === 'breaks')
  for (const name of ['th.json', 'ja.json', 'zh.json', 'ru.json']) fs.writeFileSync(file(name), withBreaks(name.slice(0, 2), fs.readFileSync(file(name), 'utf8')));

const english = read('en.json');
const context = read('context.json');
const problems = [];
const drawn = new Set(fontFiles().flatMap(font => [...signsOf(font)]));

for (const textKey of lookedUp) if (!(textKey in english)) problems.push(`en.json: ${textKey} is missing, the game looks it up`);
for (const textKey of Object.keys(context)) if (!(textKey in english)) problems.push(`context.json: ${textKey} has no text`);
for (const textKey of Object.keys(english)) if (!(context[textKey] && context[textKey].room)) problems.push(`context.json: ${textKey} has no room`);

for (const language of languages) {
  const name = language + '.json';
  const texts = read(name);
  const complain = (textKey, fault) => problems.push(`${name}: ${textKey} ${fault}: ${texts[textKey]}`);
  for (const textKey of repeated(name)) complain(textKey, 'occurs twice');
  for (const textKey of Object.keys(texts)) if (!(textKey in english)) complain(textKey, 'is unknown');

  const names = {}, jokes = {};
  for (const [textKey, original] of Object.entries(english)) {
    const text = texts[textKey];
    const { room, where } = context[textKey] || {};
    if (typeof text !== 'string' || !text.trim()) { complain(textKey, 'is missing or empty'); continue; }
    if (marks(text) !== marks(original)) complain(textKey, 'has different placeholders or tags');
    for (const sign of bare(text)) if (!drawn.has(sign.codePointAt(0)) && sign !== '\n') complain(textKey, `has ${sign}, which no font contains`);
    const own = quotationMarks[language] || '“”', foreign = [...text].find(sign => '“”„«»「」'.includes(sign) && !own.includes(sign));
    if (foreign) complain(textKey, `has ${foreign} instead of ${own}`);
    if (width(text) > room * 4 / 3) complain(textKey, `is ${Math.ceil(width(text))} wide, room ${room}`);
    for (const [fault, what] of [...everywhere, ...(typography[language] || [])])
      if (fault.test(text.replace(/<[^>]+>|\{\d\}/g, '0'))) complain(textKey, `has ${what}`);
    if (quotes[textKey]) {
      const quoted = stems(texts[quotes[textKey]]), here = bare(text).toLowerCase();
      if (!quoted.every(stem => here.includes(stem))) complain(textKey, `does not use the words of ${quotes[textKey]} (${texts[quotes[textKey]]})`);
    }
    if (/^Upgrades:/.test(where)) {   // one thing, one name
      const first = names[original] = names[original] || textKey;
      if (texts[first] !== text) complain(textKey, `has a different name for the same thing than ${first} (${texts[first]})`);
    }
    if (/^(Tip|Push|AchieName|Outfit)\d/.test(textKey)) {
      if (jokes[text]) complain(textKey, `repeats ${jokes[text]}`);
      jokes[text] = textKey;
    }
  }
}
console.log(problems.join('\n') || `${languages.length} languages, ${Object.keys(english).length} text keys: no problems`);
process.exitCode = problems.length ? 1 : 0;
