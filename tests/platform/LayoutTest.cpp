// Tests the layouts that tools/layouts/build makes from the SVG files in content/art. If the environment variable
// SCREENSHOT_DIR names a folder, the first test saves a screenshot of each layout there.
#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string>

#include "app/Packs.h"
#include "platform/device/Device.h"
#include "platform/device/Window.h"
#include "platform/scene/SceneLoader.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Text.h"
#include "support/EmptyStage.h"

namespace {
namespace fs = std::filesystem;

// Uses the built assets, but with a single scene, which each test writes.
class LayoutTest : public EmptyStage {
  protected:
    // The members below are initialised before this body runs, so builtAssets is read while
    // SKILLET_ASSETS doesn't point to the test's folder yet.
    LayoutTest() {
        Packs::UseBuildOutput();
        fs::create_directories(testAssets / "scenes");
        // The scenes folder is a real one, so Screen.json isn't written among the built files.
        // Linking it as well would throw, because that name is already taken.
        for (auto& entry : fs::directory_iterator(builtAssets))
            if (entry.path().filename() != "scenes")
                fs::create_symlink(entry.path(), testAssets / entry.path().filename());
        setenv("SKILLET_ASSETS", testAssets.c_str(), 1);
        SceneLoader::ClearCache();
    }
    ~LayoutTest() override {
        unsetenv("SKILLET_ASSETS");
        SceneLoader::ClearCache();
        // Deletes the links but not the built files they point to.
        fs::remove_all(testAssets);
    }
    const fs::path builtAssets = TheDevice().AssetFolder();
    // The process id keeps test processes that run at the same time apart. Tests in one process
    // share the name, so the folder must be gone before the next one creates its links.
    const fs::path testAssets = fs::temp_directory_path() / ("layouts" + std::to_string(getpid()));
};
}

TEST_F(LayoutTest, TextsFitIntoEveryLayoutInAllLanguages) {
    int layoutCount = 0;
    for (auto& entry : fs::recursive_directory_iterator(builtAssets / "layouts")) {
        if (entry.path().extension() != ".json") continue;
        // The path below layouts without its extension is the layout's name:
        // layouts/screens/pause.json gives screens/pause.
        std::string name = fs::relative(entry.path(), builtAssets / "layouts").replace_extension().string();
        std::ofstream(testAssets / "scenes/Screen.json") << R"({"children":[{"layout":")" << name << R"("}]})";
        // Each round reuses the scene name Screen, so a cached scene would show the previous
        // layout again.
        SceneLoader::ClearCache();
        TheStage().Open("Screen");
        Advance(0.1);
        EXPECT_GT(TheStage().Root().ChildCount(), 0) << name;
        ++layoutCount;
        for (auto& language : Translations::Languages()) {
            Texts().SetLanguage(language);
            for (Text* text : TheStage().Root().GetAll<Text>()) {
                if (text->textKey.empty()) continue;
                text->SetTextKey(text->textKey, {"12", "12"});  // typical values for placeholders
                Rect bounds;
                text->Bounds(bounds);
                EXPECT_LT(bounds.size.x, text->node().size.x + 1)
                    << text->node().Path() << ": " << text->PlainText();
                EXPECT_LT(bounds.size.y, text->node().size.y + 3)
                    << text->node().Path() << ": " << text->PlainText();
            }
        }
        // The language is shared with later tests, and the screenshot and the next layout should
        // start from English.
        Texts().SetLanguage("English");
        if (const char* target = getenv("SCREENSHOT_DIR")) {
            auto file = fs::path(target) / (name + ".png");
            fs::create_directories(file.parent_path());
            EXPECT_TRUE(TakeScreenshot(file));
        }
    }
    EXPECT_GT(layoutCount, 90) << "the test should find most of the layouts";
}

TEST_F(LayoutTest, LabelsAndTheirIconsAreCentredTogether) {
    std::ofstream(testAssets / "scenes/Screen.json") << R"({"children":[{"layout":"screens/pause"}]})";
    TheStage().Open("Screen");
    Node* label = TheStage().Find("button-restart/text-Restart");
    Node* icon = TheStage().Find("button-restart/sign-replay");
    for (std::string language : {"English", "German", "Russian", "Chinese"}) {
        Texts().SetLanguage(language);
        Advance(0.1);
        Rect bounds;
        label->Get<Text>()->Bounds(bounds);
        // Bounds are relative to their node, and the icon's must also be scaled: with the icon at
        // -50, an origin of -20 and a scale of 0.5, left is -60, so right must be close to 60.
        float left = icon->position.x + icon->Bounds().origin.x * icon->scale.x,
              right = label->position.x + bounds.origin.x + bounds.size.x;
        EXPECT_NEAR(left, -right, 0.1f) << language;  // the button's centre is at x = 0
        // The right edge has to stay below 96 - 4 = 92. The pair is symmetric, so this limits the
        // icon on the left, too.
        constexpr float ButtonEdge = 96, Margin = 4;
        EXPECT_LT(right, ButtonEdge - Margin) << "the label should fit on its button in " << language;
    }
    Texts().SetLanguage("English");
}
