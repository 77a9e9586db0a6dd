// Checks that texts fit into their layouts in every language without shrinking too much.
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <string>

#include "platform/base/Files.h"
#include "platform/base/Json.h"
#include "platform/device/Device.h"
#include "platform/text/TextLayout.h"
#include "platform/text/Translations.h"
#include "state/Items.h"
#include "support/Playthrough.h"

namespace {
// For a layout size of 24 the limit is 16.8: a text shrunk to 17 passes, and one shrunk to 16
// fails.
constexpr float MinScale = 0.7f;             // as a fraction of the font size in the layout
constexpr const char* LargeNumber = "5000";  // stands for the numbers that the game puts into texts

// Loads layouts as plain JSON and measures their translations with LayOutText, without opening a
// screen. The tests choose the language before they call the Expect functions, which use whichever
// is current.
class TextFit : public testing::Test {
  protected:
    // The tests leave the last language of their loop selected, and the texts are shared with
    // other tests.
    ~TextFit() override { Texts().SetLanguage("ENGLISH"); }

    // A file that can't be read is parsed as an empty text. Tests that look for a node by name
    // therefore assert that they found it.
    static Json Layout(const std::string& name) {
        return Json::Parse(ReadFile(TheDevice().AssetFolder() / "layouts" / (name + ".json")).value_or(""));
    }
    // Searches a node before its children and returns the first match, or null. The result points
    // into the given tree, so the caller has to keep the layout alive while using it.
    static const Json* Find(const Json& node, const std::string& name) {
        if (node["name"].Text() == name) return &node;
        for (const Json& child : node["children"].Items())
            if (const Json* found = Find(child, name)) return found;
        return nullptr;
    }
    // Each placeholder in the text is replaced by `value`.
    static void ExpectFit(const std::string& layoutName, const Json& node, const std::string& textKey,
                          const char* value) {
        const Json& text = node["Text"];
        // A layout may leave out fields; then the fallbacks here apply, such as size 24 and line
        // height 1.15.
        TextFormat format{.size = static_cast<float>(text["fontSize"].Number(24)),
                          .minSize = static_cast<float>(text["smallest"].Number()),
                          .lineHeight = static_cast<float>(text["lineHeight"].Number(1.15)),
                          .maxBounds = {static_cast<float>(node["size"][0].Number()),
                                        static_cast<float>(node["size"][1].Number())},
                          .isExtraBold = text["heavy"].Bool(true)};
        // Three copies of the value are enough for texts with up to three placeholders.
        std::string translation = Translate(textKey, {value, value, value});
        // The smallest run decides, so one shrunken word is enough to fail. Starting from the full
        // size gives a text without runs a ratio of 1, which passes.
        float smallestSize = format.size;
        for (auto& line : LayOutText(translation, format).lines)
            for (auto& run : line.runs) smallestSize = std::min(smallestSize, run.size);
        EXPECT_GE(smallestSize / format.size, MinScale) << layoutName << "/" << node["name"].Text() << " in "
                                                        << Texts().CurrentLanguage() << ": " << translation;
    }
    // Skips texts whose node has no size, because their length isn't limited.
    static void ExpectAllFit(const std::string& layoutName, const Json& node) {
        if (std::string textKey = node["Text"]["textKey"].Text(); !textKey.empty() && !node["size"].IsNull())
            ExpectFit(layoutName, node, textKey, "25");  // a typical number
        // The children are visited even if this node has no text or was skipped.
        for (const Json& child : node["children"].Items()) ExpectAllFit(layoutName, child);
    }
};
}  // namespace

TEST_F(TextFit, LayoutsFitInEveryLanguage) {
    auto folder = TheDevice().AssetFolder() / "layouts";
    // Only files directly inside these folders are checked. A folder that doesn't exist makes the
    // iterator throw, which fails the test.
    for (const char* subfolder : {"hub", "more", "screens", "map1", "level"})
        for (auto& file : std::filesystem::directory_iterator(folder / subfolder)) {
            // The extension is dropped because Layout() adds it again.
            std::string name = std::string(subfolder) + "/" + file.path().stem().string();
            Json layout = Layout(name);
            for (const std::string& language : Translations::Languages()) {
                Texts().SetLanguage(language);
                ExpectAllFit(name, layout);
            }
        }
}

// Covers texts that are paired here with a node by hand, because the walk through the layouts
// finds only keys written in them.
TEST_F(TextFit, TextsSetByTheGameFitInEveryLanguage) {
    struct TextNode {
        const char *layout, *nodeName, *textKey;
        int firstNumber = 0;  // checks textKey + firstNumber and all numbers after it; 0: only textKey itself
    };
    // A row with a number stands for a series: "Decorate" with 2 checks Decorate2, Decorate3 and
    // so on. A row without one names its complete key, such as Gamewin1. Only the first row needs
    // to spell out TextNode, as the type of the list follows from it.
    for (auto [layoutName, nodeName, textKey, firstNumber] :
         {TextNode{"hub/achievements", "name", "AchieName", 1},
          {"hub/achievements", "what", "AchieContent", 1},
          {"hub/achievements", "count", "Gamewin1"},
          {"more/notices", "award-name", "AchieName", 1},
          {"more/notices", "award-words", "AchieContent", 1},
          {"hub/outfits", "name", "Outfit", 1},
          {"hub/outfits", "bonus", "Decorate", 2},
          {"hub/cloud-choice", "choice-text", "SaveLogin"},
          {"map1/level-start", "outfit-text", "Outfit", 1},
          {"map1/level-start", "outfit-bonus", "OutfitSpeed"},
          {"map1/level-start", "outfit-bonus", "OutfitPatience"},
          {"screens/lose", "hint", "LoseUpgradeOther"},
          {"screens/loading", "tip-text", "Tip", 1},
          {"more/tutorial", "tutorial-text", "Tus", 1},
          {"more/tutorial-map", "tutorial-text", "TusMap", 2},
          {"hub/daily-bonus", "title", "Daily11"},
          {"hub/daily-bonus", "minutes", "Minutes"},
          {"hub/spin-wheel", "spin-text", "Spin", 1}}) {
        Json layout = Layout(layoutName);
        const Json* node = Find(layout, nodeName);
        // A misspelled node name ends the test here, before the null pointer is used below.
        ASSERT_TRUE(node) << layoutName << "/" << nodeName;
        for (const std::string& language : Translations::Languages()) {
            Texts().SetLanguage(language);
            if (!firstNumber) ExpectFit(layoutName, *node, textKey, LargeNumber);
            else
                for (int i = firstNumber; Texts().Has(textKey + std::to_string(i)); ++i)
                    ExpectFit(layoutName, *node, textKey + std::to_string(i), LargeNumber);
        }
    }
}

TEST_F(TextFit, UpgradeNamesFitInEveryLanguage) {
    Json layout = Layout("hub/upgrade");
    const Json* node = Find(layout, "item-name");
    ASSERT_TRUE(node);
    for (const std::string& language : Translations::Languages()) {
        Texts().SetLanguage(language);
        // One node shows the names of all items, so each name is measured against the same size.
        // Items without a name key are skipped.
        for (const Item& item : Items)
            if (!item.nameTextKey.empty()) ExpectFit("hub/upgrade", *node, std::string(item.nameTextKey), "");
    }
}
