// The drawn screens as the game gets them: tools/layouts/build makes them.
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "platform/device/Device.h"
#include "platform/device/Window.h"
#include "platform/scene/SceneLoader.h"
#include "support/EmptyStage.h"

namespace {
namespace fs = std::filesystem;

// The built assets, with one scene more.
class LayoutTest : public EmptyStage {
  protected:
    LayoutTest() {
        fs::create_directories(folder / "scenes");
        for (auto& entry : fs::directory_iterator(assets))
            if (entry.path().filename() != "scenes")
                fs::create_symlink(entry.path(), folder / entry.path().filename());
        setenv("SKILLET_ASSETS", folder.c_str(), 1);
        SceneLoader::Forget();
    }
    ~LayoutTest() override {
        unsetenv("SKILLET_ASSETS");
        SceneLoader::Forget();
        fs::remove_all(folder);
    }
    const fs::path assets = TheDevice().AssetFolder();
    const fs::path folder = fs::temp_directory_path() / ("layouts" + std::to_string(getpid()));
};
}

TEST_F(LayoutTest, EachDrawnScreenOpensAndKnowsAllItsPictures) {
    int count = 0;
    for (auto& entry : fs::recursive_directory_iterator(assets / "layouts")) {
        if (entry.path().extension() != ".json") continue;
        std::string name = fs::relative(entry.path(), assets / "layouts").replace_extension().string();
        std::ofstream(folder / "scenes/Screen.json") << R"({"children":[{"layout":")" << name << R"("}]})";
        SceneLoader::Forget();
        TheStage().Open("Screen");
        Advance(0.1);
        EXPECT_GT(TheStage().Root().ChildCount(), 0) << name;
        ++count;
        if (const char* to = getenv("SKILLET_PICTURES")) {
            auto file = fs::path(to) / (name + ".png");
            fs::create_directories(file.parent_path());
            EXPECT_TRUE(Screenshot(file));
        }
    }
    EXPECT_GT(count, 90);
}
