// Texts in languages without spaces get a zero-width space (U+200B) wherever a line may break: between the words of
// Thai and Chinese, and between the phrases of Japanese. In Russian and French, spaces at which no line may break
// become no-break spaces (U+00A0).

// Words that must stay whole, although Intl.Segmenter would split them.
const unsplittable = {
  th: /(เหรอ|ไข่ไก่|อัปเกรด|สตรอว์เบอร์รี|เชอร์รี|เฟรนช์ฟรายส์|ครัวซองต์|คัพเค้ก|ชอร์ตเค้ก|ทาร์ต|สปา|สเต๊ก|โคล่า|วานิลลา|วิดีโอ|รีสอร์ต|โอลีฟ|สไลเดอร์|มินิกอล์ฟ|ดาร์ก|ช็อกโกแลต|ไอศกรีม|คลาสสิก|คลาวด์|เกม|เบอร์เกอร์|วอลเตอร์|เบอร์รี|ทาร์ทาร์|ผักกาด|ทาโก้|ชิมิชังก้า|คอนช่า|ซาวร์ครีม|ไลก์|เป้าหมาย|เริ่มต้น|ต่อเนื่อง|ขาดช่วง|ยิ้มแย้ม|หน้าบึ้ง|เชื่อมต่อ|มันฝรั่ง|หน่อไม้|ขึ้นสนิม|ส่วนตัว|กันเปื้อน|นาฬิกาปลุก|ร้านอาหาร|แพนเค้ก|คบเพลิง|พุ่มไม้|เก็บเกี่ยว|งานเลี้ยง|ภายหลัง|พริบตา|ตื่นเต้น|ปรบมือ|เดินทาง|ทางเดิน|อารมณ์เสีย|ตัวอักษร|ขนมปังปิ้ง|กังหันลม|ชิงช้าสวรรค์|สะพานปลา|เรือใบ|เสียบไม้|กระทะทองคำ|กันไหม้|ฤดูร้อน|อาหารเช้า|ปลาคาร์ป|ตลอดกาล|รูปถ่าย|สระว่ายน้ำ|ทีละ|อย่างน้อย|บางอย่าง|ทั้งที่|คุณยาย|เปล่งประกาย|หลงทาง|ช่องว่าง|(?:ต่อ|ถัด|หาย|ตลอด|ขาด|ออก|กลับ|ลง|เต็ม)ไป)/,
  ja: /(お(?:助け|得|店|仕事|名前|料理|手紙|城|金|知らせ|読み|願い|客さん)|たまご|目覚まし時計|受け取|送り合|進み具合|空き容量|揚げ鍋|気に入|ぬり直|がまん強さ|割り入れ|かざり分|組み立て|取り扱い)/,
  zh: /(点击|这道菜|一会儿|水疗馆|接下来|纸杯蛋糕|甜甜圈|平锅湾|防糊盾|度假村|奥利芙|沃尔特|飞毛腿鞋|计时器|管理员|冰淇淋|托盘|菜谱|食谱|披萨|关卡|炸锅|主厨|面团|糖霜|点赞|蛋筒|连击|烧糊|塔可|[三五]颗星|礼品码|转转盘|转盘|个赞)/,
};

// The segmenter splits many compound Thai words. Lines may not break between a word of the first set and the next one,
// nor between a word of the second set and the previous one.
const joinedThaiWords = {
  withNext: new Set(
    'ยิ่ง ของ ที่ ไม่ ความ การ ตัว ผู้ นัก ข้อ ค่า อีก ทุก สอง สาม ห้า เครื่อง น้ำ หัว เตา หม้อ มะเขือ ผล ม้า วง ราย'.split(' '),
  ),
  withPrevious: new Set('นี้ นั้น ขึ้น ไม้ เทศ ฝรั่ง ไหม นะ สิ ด้วย เลย ๆ ฯ'.split(' ')),
};

function splitWords(language, text) {
  const segmenter = new Intl.Segmenter(language, { granularity: 'word' });
  // split() with a group in the pattern also returns the matches: every second part is an unsplittable word.
  return text
    .split(unsplittable[language])
    .flatMap((part, i) => (i % 2 ? part : [...segmenter.segment(part)].map(({ segment }) => segment)));
}

const addBreaks = {
  th: text =>
    text.replace(/[\u0e00-\u0e7f]+/g, thai =>
      splitWords('th', thai)
        .filter(Boolean)
        .reduce((result, word, i, words) => {
          const mayBreak = i && !joinedThaiWords.withNext.has(words[i - 1]) && !joinedThaiWords.withPrevious.has(word);
          return result + (mayBreak ? '\u200b' : '') + word;
        }, ''),
    ),
  // Chinese particles such as 的 stay with the previous word.
  zh: text =>
    text
      .replace(/[一-龠]+/g, chinese =>
        splitWords('zh', chinese)
          .join('\u200b')
          .replace(/\u200b(?=[的了吗呢吧啦着得])/g, ''),
      )
      .replace(/(?<=[一-龠])(?<!第)(?=\{)/g, '\u200b'), // a line may break before a placeholder, except in ordinals: 第{0}
  // Particles and endings are written in hiragana, so a new phrase begins where another script follows hiragana, and
  // after the particle を. The honorific prefixes お and ご belong to the new phrase. A line may also break between
  // コイン (coins) and a placeholder.
  ja: text =>
    splitWords('ja', text).reduce((result, word) => {
      const beginsPhrase =
        (/コイン$/.test(result) && word === '{') ||
        (/[ぁ-ん]$/.test(result) && /^([おご]?[ァ-ヺ一-龠]|[「{A-Z0-9])/.test(word)) ||
        (/を$/.test(result) && /^[ぁ-ん]/.test(word));
      return result + (beginsPhrase ? '\u200b' : '') + word;
    }, ''),
  // A space stands before these marks and after «, even if the translator has left it out.
  fr: text => text.replace(/\s*([!?]+|[:;»])/g, '\u00a0$1').replace(/«\s*/g, '«\u00a0'),
  // A one-letter word stays with the next word, a dash with the previous one.
  ru: text => text.replace(/(?<![\p{L}\d])(\p{L}) /gu, '$1\u00a0').replace(/ —/g, '\u00a0—'),
};

// Returns the content of a language file (JSON). In all its texts, new marks for line breaks replace the old ones.
const renewLineBreaks = (language, json) =>
  json.replace(/\u200b/g, '').replace(/": "(.*)"/g, (match, text) => `": "${addBreaks[language](text)}"`);

module.exports = { renewLineBreaks };
