#include "platform/widgets/Text.h"

#include "platform/device/Device.h"
#include "platform/device/Window.h"
#include "platform/draw/Texture.h"
#include "support/EmptyStage.h"

namespace {
// "first line|second line"
std::string Lines(const TextLayout& layout) {
    std::string all;
    for (auto& line : layout.lines) {
        std::string words;
        for (auto& run : line.runs) words += run.words;
        while (words.ends_with(' ')) words.pop_back();
        all += (all.empty() ? "" : "|") + words;
    }
    return all;
}
}

TEST(TextLayoutTest, MarkupIsReadAndOtherTextStays) {
    for (auto& [marked, shown] : std::map<std::string, std::string>{
             {"<b>Sale</b> <color=#ff0000>now</color>", "Sale now"},
             {"<size=28>5</size> Combo", "5 Combo"},
             {"<color= green >never burn</ color >", "never burn"},
             {"1 < 2 > 0 <3 <heart> <size=x> <color=#12>", "1 < 2 > 0 <3 <heart> <size=x> <color=#12>"},
             {"</b>open <b>end", "open end"},
             {"<", "<"}})
        EXPECT_EQ(StripMarkup(marked), shown);
    auto line = LayOut("a<color=#ff0000>b<size=48>c</color>d", {.size = 24}).lines.at(0);
    ASSERT_EQ(line.runs.size(), 4u);  // closing the colour also closes the size that was opened inside it
    EXPECT_EQ(line.runs[2].colour, (Color{1, 0, 0, 1}));
    EXPECT_EQ(line.runs[2].size, 48);
    EXPECT_EQ(line.runs[3].size, 24);
    EXPECT_FALSE(line.runs[3].coloured);
}

TEST(TextLayoutTest, LinesBreakWhereTheirScriptAllowsIt) {
    struct Case {
        std::string words;
        float room;  // in characters as wide as the font size
        std::string lines;
    };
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
        EXPECT_EQ(
            Lines(LayOut(testCase.words, {.size = 20, .room = {testCase.room * 20, 0}, .align = Align::Left})),
            testCase.lines);
}

TEST(TextLayoutTest, CentredLinesAreAboutEquallyLongAndPreferToBreakAtAPause) {
    for (auto& [words, lines] : std::map<std::string, std::string>{
             {"The guests are waiting for donuts", "The guests are|waiting for donuts"},
             {"The pan is hot now. Tap the dough!", "The pan is hot now.|Tap the dough!"},
             {"Oh! The guests are waiting for donuts", "Oh! The guests are|waiting for donuts"},
             {"เก็บ\u200bดาว\u200bให้\u200bมากขึ้น บาง\u200bดวง\u200bให้\u200bการ์ด", "เก็บดาวให้มากขึ้น|บางดวงให้การ์ด"},
             {"One\ntwo", "One|two"}})
        EXPECT_EQ(Lines(LayOut(words, {.size = 20, .room = {240, 0}, .align = Align::Centre})), lines);
}

TEST(TextLayoutTest, DigitsSpacesAndPunctuationUseTheFontOfTheLettersAroundThem) {
    for (const char* words : {"Уровень 25, да!", "25: レベル", "레벨 {25}", "Level 25!", "12 450", "ด่าน นี้!"})
        EXPECT_EQ(LayOut(words, {}).lines.at(0).runs.size(), 1u) << words;
    EXPECT_EQ(LayOut("ด่าน 20", {}).lines.at(0).runs.size(), 2u)
        << "the zeros of the Thai font are slashed, so digits need another font";
}

TEST(TextLayoutTest, TextStaysNarrowUnlessItNeedsMoreLines) {
    TextFormat format{.size = 20, .room = {400, 100}, .width = 150, .lines = 2};
    EXPECT_LE(LayOut("Add 30 seconds", format).bounds.size.x, 150);
    EXPECT_EQ(Lines(LayOut("Add 30 seconds and cook!", format)), "Add 30 seconds|and cook!");
    EXPECT_EQ(LayOut("Nimm 30 Sekunden dazu und koch einfach weiter!", format).lines.size(), 2u);
}

TEST(TextLayoutTest, TextShrinksUntilItFitsButNotBelowTheSmallestSize) {
    std::string words = "Guests are waiting for their donuts";
    auto sizeIn = [&](Vec2 room, float smallest) {
        TextLayout layout = LayOut(words, {.size = 30, .smallest = smallest, .room = room});
        return layout.lines.at(0).runs.at(0).size;
    };
    EXPECT_EQ(sizeIn({2000, 50}, 10), 30);
    EXPECT_EQ(sizeIn({200, 30}, 0), 30);
    EXPECT_EQ(sizeIn({100, 20}, 20), 20);
    float fitted = sizeIn({300, 36}, 5);
    EXPECT_LT(fitted, 30);
    TextLayout layout = LayOut(words, {.size = 30, .smallest = 5, .room = {300, 36}});
    EXPECT_LE(layout.bounds.size.x, 301);
    EXPECT_LE(layout.bounds.size.y, 38);
}

namespace {
class TextTest : public EmptyStage {
  protected:
    TextTest() { TheWindow().Open(1280, 720); }
    // The bounds of all bright pixels, on the canvas.
    static Rect VisibleBounds() {
        Pixels photo = TheWindow().Photograph();
        Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
        for (size_t i = 0; i < photo.rgba.size(); i += 4) {
            if (photo.rgba[i] < 128) continue;
            float x = static_cast<float>(i / 4 % 1280) - 640, y = 360 - static_cast<float>(i / 4 / 1280);
            low = {std::min(low.x, x), std::min(low.y, y - 1)};
            high = {std::max(high.x, x + 1), std::max(high.y, y)};
        }
        return {low, high - low};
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
    text.node().size = {800, 100};
    text.align = Align::Left;
    EXPECT_NEAR(VisibleBounds().origin.x, -400, 10);
}

TEST_F(TextTest, TypingRevealsCharactersWithoutMovingThem) {
    auto& text = root.AddChild("tip").Add<Text>();
    text.fontSize = 60;
    text.SetText("<b>Ünited</b> we cook");
    EXPECT_EQ(text.CharacterCount(), 14);
    Rect whole = VisibleBounds();
    text.visible = 3;
    Rect typed = VisibleBounds();
    EXPECT_NEAR(typed.origin.x, whole.origin.x, 1);
    EXPECT_LT(typed.size.x, whole.size.x / 3);
    text.visible = 0;
    EXPECT_LT(VisibleBounds().size.x, 0);
}

TEST_F(TextTest, TheOutlineKeepsItsColourWhenTheTextIsTinted) {
    auto& text = root.AddChild("price").Add<Text>();
    text.fontSize = 100;
    text.SetText("I");
    text.node().colour = {0, 0, 0, 1};
    EXPECT_LT(VisibleBounds().size.x, 0);
    text.outline = {1, 1, 1, 1};
    EXPECT_GT(VisibleBounds().size.x, 20);
    text.node().colour.a = 0;  // fading the node's colour fades the outline, too
    EXPECT_LT(VisibleBounds().size.x, 0);
}

TEST_F(TextTest, TextIsRenderedOnceWhileItSpringsInAndOnlyIfItIsVisible) {
    auto& text = root.AddChild("title").Add<Text>();
    text.SetText("Menu");
    auto texturesMadeAt = [&](float scale) {
        const uint64_t before = Texture::MadeSoFar();
        text.node().scale = {scale, scale};
        TheWindow().Draw();
        return Texture::MadeSoFar() - before;
    };
    EXPECT_EQ(texturesMadeAt(0.05f), 1u);
    for (float scale = 0.1f; scale < 1.15f; scale += 0.1f) EXPECT_EQ(texturesMadeAt(scale), 0u) << scale;
    EXPECT_EQ(texturesMadeAt(0.3f), 0u) << "the text may grow again, so it isn't rendered yet";
    EXPECT_EQ(texturesMadeAt(0.3f), 1u) << "small text is rendered sharply once it stops changing";
    text.node().position.x = 2000;
    text.SetText("Shop");
    EXPECT_EQ(texturesMadeAt(1), 0u);
}
