/*
 * Checks how the game moves from scene to scene behind a loading screen, and which tips that
 * screen may show. The scene tests call StartLoading, advance the time and watch the scene, the
 * loading screen and the count of SwitchScene events. One load at a time is accepted; a failed
 * load must free the way for the next. The last test reads the tips directly, without loading a
 * scene.
 */
#include <gtest/gtest.h>

#include <set>
#include <string>

#include "app/ControlLoading.h"
#include "app/ProcessLoading.h"
#include "platform/base/Log.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/text/Translations.h"
#include "platform/widgets/ProgressBar.h"
#include "platform/widgets/Text.h"
#include "state/EventDispatcher.h"
#include "state/StoredKeys.h"
#include "support/Playthrough.h"

namespace {
// Numbers that no real scene has.
constexpr int FirstScene = 90, SecondScene = 91, MissingScene = 77;

class SceneSwitching : public testing::Test {
  protected:
    SceneSwitching() {
        TheStage().AddScene(FirstScene, "Loading");  // the title screen, not the loading screen
        EventDispatcher.AddListener(EventName::SwitchScene, *listener, [this](int) { ++switchCount; });
    }
    // Members are initialised in this order, so play exists before listener adds its node to the
    // stage.
    Playthrough play{{}};
    Node* listener = &TheStage().Persistent().AddChild("listener");
    int switchCount = 0;
};
}  // namespace

TEST_F(SceneSwitching, IgnoresSecondRequestsAndRunsAtTimeScaleZero) {
    // With game time stopped, the loading bar must still fill, or the load would never end.
    TheStage().timeScale = 0;
    EXPECT_TRUE(ProcessLoading::StartLoading(FirstScene));
    EXPECT_FALSE(ProcessLoading::StartLoading(SecondScene))
        << "a second request should be ignored while a scene is loading";
    // The scene is expected between 1.9 and 2.4 seconds after the request, so this stops just
    // short of it.
    play.Advance(1.9s);
    EXPECT_EQ(TheStage().SceneName(), "") << "the scene should not open before the loading bar has filled";
    EXPECT_GT(play.Find<ProgressBar>("loading")->Value(), 0.5f);
    EXPECT_EQ(switchCount, 0);
    play.Advance(0.5s);
    EXPECT_EQ(TheStage().SceneName(), "Loading");
    EXPECT_EQ(switchCount, 1);
    play.Advance(1s);
    EXPECT_FALSE(play.Find("loading-screen"));
}

TEST_F(SceneSwitching, MissingScenesDoNotTrapThePlayer) {
    ProcessLoading::StartLoading(MissingScene);
    play.Advance(2s);
    EXPECT_EQ(TakeLoggedErrors().size(), 1u);
    EXPECT_FALSE(play.Find("loading-screen"));
    EXPECT_TRUE(ProcessLoading::StartLoading(FirstScene)) << "the player should be able to go elsewhere";
}

TEST_F(SceneSwitching, ScenesCanRedirectBeforeTheyAppear) {
    TheStage().AddScene(SecondScene, "SyncData");
    Node& redirect = TheStage().Persistent().AddChild("redirect");
    EventDispatcher.AddListener(EventName::SwitchScene, redirect, [](int) {
        // The check on the scene keeps the redirect from firing again when FirstScene itself
        // arrives.
        if (TheStage().SceneIndex() == SecondScene) ProcessLoading::StartLoading(FirstScene);
    });
    ProcessLoading::StartLoading(SecondScene);
    EXPECT_TRUE(play.AdvanceUntil([] { return TheStage().SceneIndex() == FirstScene; }, 8s));
    play.Advance(1s);
    // A redirect in the middle of the change must not leave the new scene partly faded.
    EXPECT_EQ(TheStage().Root().opacity, 1);
    EXPECT_FALSE(play.Find("loading-screen"));
}

TEST(LoadingTips, MentionWalterAndOliveOnlyAfterTheirStory) {
    Playthrough play{{}};
    Node& node = TheStage().Persistent().AddChild("tip");
    auto& text = node.Add<Text>();
    auto& tips = node.Add<ControlLoading>();
    auto collectTips = [&] {
        std::set<std::string> shown;
        // The check for both tips further down relies on 500 draws being enough for each to turn
        // up.
        for (int i = 0; i < 500; ++i) {
            tips.OnEnable();
            shown.insert(text.CurrentText());
        }
        return shown;
    };
    const std::string waltersRoof = Translate("Tip23"), olivesRule = Translate("Tip24");
    auto tipsBefore = collectTips();
    EXPECT_FALSE(tipsBefore.contains(waltersRoof) || tipsBefore.contains(olivesRule));
    // The same component is used before and after, so it has to look at the stored key anew when a
    // tip is chosen.
    Storage().SetString(ResortTutorialKey, "Ok");
    auto tipsAfter = collectTips();
    EXPECT_TRUE(tipsAfter.contains(waltersRoof) && tipsAfter.contains(olivesRule));
}
