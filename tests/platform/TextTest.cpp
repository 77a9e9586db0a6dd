/*
 * Checks text layout directly and text rendering through captured frames. The layout tests pass a
 * string and a format to LayOutText or StripMarkup and compare the resulting lines, runs and
 * bounds. The tests with the TextTest fixture open a window, add a Text to a node, and then
 * measure the bright pixels of a frame or count the textures that drawing creates. They change the
 * text or its node between measurements, so each step within a test builds on the ones before it.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "platform/device/Window.h"
#include "platform/draw/Texture.h"
#include "platform/widgets/Text.h"
#include "support/EmptyStage.h"

namespace {
// Returns the lines as "first line|second line". A line consists of runs, each with one font, size and colour.
std::string Lines(const TextLayout& layout) {
    std::string lines;
    for (auto& line : layout.lines) {
        std::string text;
        // Only ASCII spaces are trimmed below. An ideographic or zero-width space at the end of a
        // line must already be missing from the runs, or the comparison fails.
        for (auto& run : line.runs) text += run.text;
        while (text.ends_with(' ')) text.pop_back();
        // The separator depends on what has been collected so far, so an empty first line leaves
        // no "|" in the result.
        lines += (lines.empty() ? "" : "|") + text;
    }
    return lines;
}
}

TEST(TextLayoutTest, OnlyValidMarkupIsRemoved) {
    // Tags with unknown names or unreadable values stay in the text as they are, while a closing
    // tag without an opening one is removed. Spaces inside a tag are accepted.
    for (auto& [markup, text] : std::map<std::string, std::string>{
             {"<b>Sale</b> <color=#ff0000>now</color>", "Sale now"},
             {"<size=28>5</size> Combo", "5 Combo"},
             {"<color= green >never burn</ color >", "never burn"},
             {"1 < 2 > 0 <3 <heart> <size=x> <color=#12>", "1 < 2 > 0 <3 <heart> <size=x> <color=#12>"},
             {"</b>open <b>end", "open end"},
             {"<", "<"}})
        EXPECT_EQ(StripMarkup(markup), text);
    // The runs are "a" at 24, "b" in red at 24, "c" in red at 48, and "d", which is back at 24
    // without a colour of its own.
    auto line = LayOutText("a<color=#ff0000>b<size=48>c</color>d", {.size = 24}).lines.at(0);
    ASSERT_EQ(line.runs.size(), 4u);  // closing the colour also closes the size that was opened inside it
    EXPECT_EQ(line.runs[2].colour, (Color{1, 0, 0, 1}));
    EXPECT_EQ(line.runs[2].size, 48);
    EXPECT_EQ(line.runs[3].size, 24);
    EXPECT_FALSE(line.runs[3].hasOwnColour);
}

// \u200b, the zero-width space, marks a possible line break in scripts without spaces between words.
TEST(TextLayoutTest, LinesBreakWhereTheirScriptAllowsIt) {
    struct Case {
        std::string text;
        float width;  // in multiples of the font size, which is the width of a Chinese character; 0: unlimited
        std::string lines;
    };
    // At size 20, a width of 4 gives 80 units. Text without a permitted break stays whole even if
    // it is too wide, like "12-450" in 20 units, where the hyphen before a digit doesn't count.
    // Closing punctuation may not begin a line, so "早く、" keeps its comma although only 2.5
    // characters fit. The wide space after "できた！" would be a fifth character in 4.5, but it
    // vanishes at the break instead of causing an earlier one.
    for (const Case& testCase : std::vector<Case>{{"The pan is hot", 4, "The pan|is hot"},
                                                  {"The pan\nis hot", 0, "The pan|is hot"},
                                                  {"Donut-Maschine", 6, "Donut-|Maschine"},
                                                  {"12-450", 1, "12-450"},
                                                  {"Unbreakable", 1, "Unbreakable"},
                                                  {"Prêt\u00a0!", 1, "Prêt !"},
                                                  {"ทอดโดนัท\u200bให้ลูกค้า", 5.5, "ทอดโดนัท|ให้ลูกค้า"},
                                                  {"早く、早く。", 2.5, "早く、|早く。"},
                                                  {"「早く！」\u200bと", 2.5, "「早く！」|と"},
                                                  {"できた！　\u200b取ろう。", 4.5, "できた！|取ろう。"},
                                                  {"손님이 기다려요", 5, "손님이|기다려요"}})
        EXPECT_EQ(Lines(LayOutText(testCase.text,
                                   {.size = 20, .maxBounds = {testCase.width * 20, 0}, .align = Align::Left})),
                  testCase.lines);
}

// A line doesn't end at a pause if that would make the lines too uneven, as after "Oh!".
TEST(TextLayoutTest, CentredLinesAreBalancedAndBreakAtPauses) {
    // The limit is 240 units, or 12 times the font size. In the first case, breaking after "are"
    // gives 14 and 18 characters, whereas moving "waiting" up would give 22 and 10.
    for (auto& [text, lines] : std::map<std::string, std::string>{
             {"The guests are waiting for donuts", "The guests are|waiting for donuts"},
             {"The pan is hot now. Tap the dough!", "The pan is hot now.|Tap the dough!"},
             {"Oh! The guests are waiting for donuts", "Oh! The guests are|waiting for donuts"},
             {"เก็บ\u200bดาว\u200bให้\u200bมากขึ้น บาง\u200bดวง\u200bให้\u200bการ์ด", "เก็บดาวให้มากขึ้น|บางดวงให้การ์ด"},
             {"One\ntwo", "One|two"}})
        EXPECT_EQ(Lines(LayOutText(text, {.size = 20, .maxBounds = {240, 0}, .align = Align::Centre})), lines);
}

TEST(TextLayoutTest, DigitsAndPunctuationPreferTheFontAroundThem) {
    // One run means that one font serves the whole text. "25: レベル" starts with digits, so their
    // font has to be chosen by looking ahead to the letters.
    for (const char* text : {"Уровень 25, да!", "25: レベル", "레벨 {25}", "Level 25!", "12 450", "ด่าน นี้!"})
        EXPECT_EQ(LayOutText(text, {}).lines.at(0).runs.size(), 1u) << text;
    EXPECT_EQ(LayOutText("ด่าน 20", {}).lines.at(0).runs.size(), 2u)
        << "digits in Thai text should use another font, because the zeros of the Thai font are slashed";
}

// The Japanese font, which comes first in an English game, lacks the last character.
TEST(TextLayoutTest, ChineseCharactersShareAFontThatHasAllOfThem) {
    // Choosing a font for each character separately would put the first two into the Japanese font
    // and the last into another, which makes two runs.
    EXPECT_EQ(LayOutText("王小龙", {}).lines.at(0).runs.size(), 1u);
}

TEST(TextLayoutTest, TextWidensOnlyToAvoidAThirdLine) {
    // The preferred width of 150 applies as long as two lines are enough. The German text would
    // need a third line there, so it may widen up to 400.
    TextFormat format{.size = 20, .maxBounds = {400, 100}, .preferredWidth = 150, .preferredLines = 2};
    EXPECT_LE(LayOutText("Add 30 seconds", format).bounds.size.x, 150);
    EXPECT_EQ(Lines(LayOutText("Add 30 seconds and cook!", format)), "Add 30 seconds|and cook!");
    EXPECT_EQ(LayOutText("Nimm 30 Sekunden dazu und koch einfach weiter!", format).lines.size(), 2u);
}

TEST(TextLayoutTest, TextShrinksToFitButNotBelowItsMinimumSize) {
    std::string text = "Guests are waiting for their donuts";
    // The first run stands for the whole text, because without markup there is only one size.
    auto fittedSize = [&](Vec2 maxBounds, float minSize) {
        TextLayout layout = LayOutText(text, {.size = 30, .minSize = minSize, .maxBounds = maxBounds});
        return layout.lines.at(0).runs.at(0).size;
    };
    EXPECT_EQ(fittedSize({2000, 50}, 10), 30);
    EXPECT_EQ(fittedSize({200, 30}, 0), 30);  // with a minimum of 0, the text never shrinks
    // Even at size 20 the text doesn't fit into this box. The minimum wins, and the text
    // overflows.
    EXPECT_EQ(fittedSize({100, 20}, 20), 20);
    float size = fittedSize({300, 36}, 5);
    EXPECT_LT(size, 30);
    TextLayout layout = LayOutText(text, {.size = 30, .minSize = 5, .maxBounds = {300, 36}});
    // The limits are those of the box, 300 by 36, plus a small tolerance.
    EXPECT_LE(layout.bounds.size.x, 301);
    EXPECT_LE(layout.bounds.size.y, 38);
}

namespace {
class TextTest : public EmptyStage {
  protected:
    // VisibleBounds relies on exactly this size, as it uses 1280 pixels per row and 640, 360 as
    // the centre.
    TextTest() { TheWindow().Open(1280, 720); }
    // The bounds of all bright pixels in canvas coordinates. The size is negative if there are none.
    static Rect VisibleBounds() {
        Pixels frame = TheWindow().CaptureFrame();
        // The limits start reversed so that the first bright pixel replaces both. If there is
        // none, the size stays at about -2e9.
        Vec2 min{1e9f, 1e9f}, max{-1e9f, -1e9f};
        for (size_t i = 0; i < frame.rgba.size(); i += 4) {
            // Only the red channel counts, so black text is as invisible here as none at all.
            if (frame.rgba[i] < 128) continue;
            // Rows run downwards but y points up. Pixel 640 of row 360 gets x = 0 and y = 0, and
            // covers x from 0 to 1 and y from -1 to 0, hence the "y - 1" and "x + 1" below.
            float x = static_cast<float>(i / 4 % 1280) - 640, y = 360 - static_cast<float>(i / 4 / 1280);
            min = {std::min(min.x, x), std::min(min.y, y - 1)};
            max = {std::max(max.x, x + 1), std::max(max.y, y)};
        }
        return {min, max - min};
    }
};
}

TEST_F(TextTest, CapitalLettersAreCentredOnTheNode) {
    auto& text = root.AddChild("title").Add<Text>();
    text.fontSize = 100;
    text.SetText("HEH");
    Rect bounds = VisibleBounds();
    EXPECT_NEAR(bounds.Centre().x, 0, 3);
    EXPECT_NEAR(bounds.Centre().y, 0, 1.5);
    // A node 800 wide around x = 0 has its left edge at -400. The tolerance of 10 leaves room for
    // the blank space beside the first letter.
    text.node().size = {800, 100};
    text.align = Align::Left;
    EXPECT_NEAR(VisibleBounds().origin.x, -400, 10);
}

TEST_F(TextTest, TypingRevealsCharactersWithoutMovingThem) {
    auto& text = root.AddChild("tip").Add<Text>();
    text.fontSize = 60;
    text.SetText("<b>Ünited</b> we cook");
    Rect fullText = VisibleBounds();
    // Tags must not count as characters. Otherwise "<b>" would use up all three, and no pixel
    // would be visible.
    text.visibleCharacters = 3;
    Rect typedPart = VisibleBounds();
    EXPECT_NEAR(typedPart.origin.x, fullText.origin.x, 1);
    EXPECT_LT(typedPart.size.x, fullText.size.x / 3);
    text.visibleCharacters = 0;
    EXPECT_LT(VisibleBounds().size.x, 0);
}

TEST_F(TextTest, TintingTextDoesNotChangeItsOutline) {
    auto& text = root.AddChild("price").Add<Text>();
    text.fontSize = 100;
    text.SetText("I");
    text.node().colour = {0, 0, 0, 1};
    EXPECT_LT(VisibleBounds().size.x, 0);
    // The node is still black, so the bright pixels can only come from the outline, which keeps
    // its own colour.
    text.outline = {1, 1, 1, 1};
    EXPECT_GT(VisibleBounds().size.x, 20);
    text.node().colour.a = 0;  // fading the node's colour fades the outline, too
    EXPECT_LT(VisibleBounds().size.x, 0);
}

TEST_F(TextTest, TextIsRenderedOnceWhileItGrows) {
    auto& text = root.AddChild("title").Add<Text>();
    text.SetText("Menu");
    // Draws one frame at this scale and returns how many textures that took, as the difference of
    // a running total.
    auto texturesCreatedAt = [&](float scale) {
        const uint64_t before = Texture::CreatedCount();
        text.node().scale = {scale, scale};
        TheWindow().Draw();
        return Texture::CreatedCount() - before;
    };
    EXPECT_EQ(texturesCreatedAt(0.05f), 1u);
    // The single texture made at 0.05 has to serve all scales up to 1.1. The limit of 1.15 keeps
    // rounding errors in the sum from adding or dropping a round.
    for (float scale = 0.1f; scale < 1.15f; scale += 0.1f) EXPECT_EQ(texturesCreatedAt(scale), 0u) << scale;
    EXPECT_EQ(texturesCreatedAt(0.3f), 0u) << "smaller text should not be rendered before its size is final";
    EXPECT_EQ(texturesCreatedAt(0.3f), 1u)
        << "smaller text should be rendered sharply once its size is final";
    // The text changes while its node is beyond the canvas edge at 640, so drawing must not create
    // a texture for it.
    text.node().position.x = 2000;  // off the screen
    text.SetText("Shop");
    EXPECT_EQ(texturesCreatedAt(1), 0u);
}
