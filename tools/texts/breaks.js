// Where a line may break in scripts that write no blanks: between the words of Thai and Chinese and the
// phrases of Japanese. U+200B marks these places and is not drawn.

// Words that the segmenter would tear apart.
const whole = {
  th: /(เหรอ|อัปเกรด|สตรอว์เบอร์รี|เชอร์รี|เฟรนช์ฟรายส์|ครัวซองต์|คัพเค้ก|ชอร์ตเค้ก|ทาร์ต|สปา|สเต๊ก|โคล่า|วานิลลา|วิดีโอ|รีสอร์ต|โอลีฟ|สไลเดอร์|มินิกอล์ฟ|ดาร์ก|ช็อกโกแลต|ไอศกรีม|คลาสสิก|คลาวด์|เกม|เบอร์เกอร์|วอลเตอร์|เบอร์รี|ทาร์ทาร์|ผักกาด|ทาโก้|ชิมิชังก้า|คอนช่า|ซาวร์ครีม|ไลก์)/,
  ja: /(お(?:助け|店|仕事|名前|料理|手紙|城|金|知らせ|読み|願い|客さん)|たまご|目覚まし時計|受け取|送り合|進み具合|空き容量|揚げ鍋|気に入|ぬり直|がまん強さ|割り入れ|組み立て|取り扱い)/,
  zh: /(纸杯蛋糕|甜甜圈|平锅湾|防糊盾|度假村|奥利芙|沃尔特|飞毛腿鞋|计时器|管理员|冰淇淋|托盘|菜谱|食谱|披萨|关卡|炸锅|主厨|面团|糖霜|点赞|蛋筒|连击|烧糊|塔可|[三五]颗星)/,
};

function wordsOf(language, text) {
  const words = new Intl.Segmenter(language, { granularity: 'word' });
  return text.split(whole[language]).flatMap((part, i) => (i % 2 ? part : [...words.segment(part)].map(word => word.segment)));
}

const mark = {
  th: text => text.replace(/[\u0e00-\u0e7f]+/g, run => wordsOf('th', run).join('\u200b').replace(/\u200b(?=[ๆฯ])/g, '')),
  zh: text => text.replace(/[一-龠]+/g, run => wordsOf('zh', run).join('\u200b').replace(/\u200b(?=[的了吗呢吧啦着得])/g, '')),
  // Particles and endings are hiragana: a phrase begins where another script follows them, and after を.
  ja: text => wordsOf('ja', text).reduce((done, word) => {
    const begins = (/[ぁ-ん]$/.test(done) && /^([おご]?[ァ-ヺ一-龠]|[「{A-Z0-9])/.test(word)) || (/を$/.test(done) && /^[ぁ-ん]/.test(word));
    return done + (begins ? '\u200b' : '') + word;
  }, ''),
};

// The texts of a language file, as it stands on the disk, with their marks put anew.
const withBreaks = (language, json) => json.replace(/\u200b/g, '').replace(/": "(.*)"/g, (_, text) => `": "${mark[language](text)}"`);

module.exports = { withBreaks };
