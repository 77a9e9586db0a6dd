// Checks that every text of a drawn screen fits in all twelve languages. It may shrink a little, but stays readable.
#include <filesystem>

#include "platform/base/Files.h"
#include "platform/base/Json.h"
#include "platform/device/Device.h"
#include "platform/text/Language.h"
#include "platform/text/TextLayout.h"
#include "state/Items.h"
#include "support/Playthrough.h"

namespace {
constexpr float MinScale = 0.7f;  // as a fraction of the drawn size

// Measures texts without opening a screen: the helpers read a layout file, pick its text nodes and
// lay out the translated words in the room of each node. The current language is shared by the
// whole program, so the destructor switches back to English for the tests that follow.
class TextFit : public testing::Test {
  protected:
    ~TextFit() override { Texts().Use("ENGLISH"); }

    static Json Layout(const std::string& name) {
        return Json::Parse(ReadFile(TheDevice().AssetFolder() / "layouts" / (name + ".json")).value_or(""));
    }
    // Searches depth first and returns the first node with this name, or null if there is none.
    // The result points into the tree that was passed in, so the caller must keep that tree for as
    // long as it uses the node.
    static const Json* Find(const Json& node, const std::string& name) {
        if (node["name"].Text() == name) return &node;
        for (const Json& child : node["children"].Items())
            if (const Json* found = Find(child, name)) return found;
        return nullptr;
    }
    // The same value is passed three times, so a translation can have up to three placeholders.
    static void ExpectFit(const std::string& layoutName, const Json& node, const std::string& textKey,
                          const char* value) {
        const Json& text = node["Text"];
        // The numbers in brackets apply where the layout leaves a field out, for example a font
        // size of 24.
        TextFormat format{.size = static_cast<float>(text["fontSize"].Number(24)),
                          .smallest = static_cast<float>(text["smallest"].Number()),
                          .lineHeight = static_cast<float>(text["lineHeight"].Number(1.15)),
                          .room = {static_cast<float>(node["size"][0].Number()),
                                   static_cast<float>(node["size"][1].Number())},
                          .heavy = text["heavy"].Bool(true)};
        std::string words = Translate(textKey, {value, value, value});
        // The smallest run decides, because a single shrunken word is enough to make a text hard
        // to read. With a drawn size of 24, a run of 18 gives 0.75 and passes, while one of 16
        // gives 0.67 and fails. Starting at the drawn size keeps the result at 1 or below.
        float smallest = format.size;
        for (auto& line : LayOut(words, format).lines)
            for (auto& run : line.runs) smallest = std::min(smallest, run.size);
        EXPECT_GE(smallest / format.size, MinScale)
            << layoutName << "/" << node["name"].Text() << " in " << Texts().Current() << ": " << words;
    }
    // Nodes without a text key have nothing to translate, and those without a size give no room to
    // measure against. Both are skipped, but their children are still visited.
    static void ExpectAllFit(const std::string& layoutName, const Json& node) {
        if (std::string textKey = node["Text"]["textKey"].Text(); !textKey.empty() && !node["size"].IsNull())
            ExpectFit(layoutName, node, textKey, "25");
        for (const Json& child : node["children"].Items()) ExpectAllFit(layoutName, child);
    }
};
}  // namespace

TEST_F(TextFit, EveryScreenInEveryLanguage) {
    auto folder = TheDevice().AssetFolder() / "layouts";
    for (const char* kind : {"hub", "more", "screens", "map1", "level"})
        for (auto& file : std::filesystem::directory_iterator(folder / kind)) {
            // Gives the form that Layout() expects, such as "hub/outfits" for outfits.json in the
            // folder "hub".
            std::string name = std::string(kind) + "/" + file.path().stem().string();
            Json layout = Layout(name);
            // The layout is read once and then measured in one language after the other. Use() has
            // to run first, because ExpectFit() translates into the current language.
            for (const std::string& language : Language::All())
                Texts().Use(language), ExpectAllFit(name, layout);
        }
}

// Texts that the game sets while it runs.
TEST_F(TextFit, EveryAwardAndOutfitInEveryLanguage) {
    struct Place {
        const char *layout, *nodeName, *textKey;
        int first = 0;  // checks the text keys numbered from here on; 0 if the text key has no number
    };
    for (auto [layout, nodeName, textKey, first] : {Place{"hub/achievements", "name", "AchieName", 1},
                                                    {"hub/achievements", "what", "AchieContent", 1},
                                                    {"hub/achievements", "count", "Gamewin1"},
                                                    {"more/notices", "award-name", "AchieName", 1},
                                                    {"more/notices", "award-words", "AchieContent", 1},
                                                    {"hub/outfits", "name", "Outfit", 1},
                                                    {"hub/outfits", "bonus", "Decorate", 2},
                                                    {"map1/level-start", "outfit-text", "Outfit", 1},
                                                    {"map1/level-start", "outfit-bonus", "OutfitSpeed"},
                                                    {"map1/level-start", "outfit-bonus", "OutfitPatience"},
                                                    {"more/tutorial", "tutorial-text", "Tus", 1},
                                                    {"more/tutorial-map", "tutorial-text", "TusMap", 1},
                                                    {"hub/daily-bonus", "title", "Daily11"},
                                                    {"hub/daily-bonus", "minutes", "Minutes"},
                                                    {"hub/spin-wheel", "spin-text", "Spin", 1}}) {
        Json drawn = Layout(layout);
        const Json* node = Find(drawn, nodeName);
        // Stops the test if a node was renamed in the layout, because ExpectFit() below needs a
        // node to measure.
        ASSERT_TRUE(node) << layout << "/" << nodeName;
        for (const std::string& language : Language::All()) {
            Texts().Use(language);
            if (!first) ExpectFit(layout, *node, textKey, "5000");
            // Counts upwards until a key is missing, so texts added at the end are covered without
            // a change here. "Decorate" with 2 checks Decorate2, Decorate3 and so on; a gap in the
            // numbers ends the check. If `first` is 0, the loop doesn't run.
            for (int i = first; i && Texts().Has(textKey + std::to_string(i)); ++i)
                ExpectFit(layout, *node, textKey + std::to_string(i), "5000");
        }
    }
}

TEST_F(TextFit, EveryUpgradeInEveryLanguage) {
    Json drawn = Layout("hub/upgrade");
    const Json* node = Find(drawn, "item-name");
    ASSERT_TRUE(node);
    for (const std::string& language : Language::All()) {
        Texts().Use(language);
        // The name of an item serves as its text key, and items without a name are left out. The
        // names are measured in the same node, one after the other.
        for (const Item& item : Items)
            if (!item.name.empty()) ExpectFit("hub/upgrade", *node, std::string(item.name), "");
    }
}
