// A new player's first levels, from the title screen on, played by taps alone.
#include <gtest/gtest.h>

#include <algorithm>
#include <iterator>
#include <string>
#include <utility>
#include <vector>

#include "platform/device/Settings.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Shade.h"
#include "resort/TutorialDecorate.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/Missions.h"
#include "support/PlaySession.h"
#include "support/SaveScreenshot.h"

namespace {
struct Journey : testing::Test {
    ~Journey() override {
        GameSetting = {};
        GameConstan = {};
    }

    static constexpr int LastReplayPanel = 22;  // ends the tutorial about replaying levels

    bool WaitFor(const std::string& name) { return session.WaitFor(name); }
    bool PlayLevel() { return session.PlayLevel(); }
    void PlayFromTitleTo(int lastLevel) {
        TheStage().Open("Loading");  // the title screen
        ASSERT_TRUE(WaitFor("button-accept"));
        SaveScreenshot("title");
        play.Tap("button-accept");
        for (int level = 1; level <= lastLevel; ++level) {
            SCOPED_TRACE(level);
            ASSERT_TRUE(PlayLevel()) << "the level should be won; the player has " << GameSetting.Current_Coins
                                     << " coins, " << GameSetting.Current_Dishes << " dishes and "
                                     << GameSetting.Current_Likes << " likes; the goal is " << GameSetting.GOAL;
            EXPECT_EQ(GameSetting.Num_Levels, level);
            play.Advance(2s);
            SaveScreenshot("won");
            play.Tap("button-continue");
            play.Advance(7s);
            if (play.IsShown("test-video")) play.Tap("test-video/button-collect");  // an ad
            ASSERT_TRUE(play.AdvanceUntil([] { return TheStage().SceneName() == "Map1"; }, 20s));
            SaveScreenshot("map");
            if (level == lastLevel) break;
            rewardScreens.clear();
            ASSERT_TRUE(AdvanceToLevel(level + 1));
            EXPECT_EQ(std::ranges::count(rewardScreens, "daily-bonus"), level == 4)
                << "the first daily bonus should open after level 4";
            SaveScreenshot("level-start");
            if (!GameManage::Instance()) play.Tap("button-play");
        }
    }

    // Follows the tutorials on the map and in the resort and closes the screens that open by themselves. Returns
    // true when the start screen of the level is open or the level has begun, false if that takes more than two
    // minutes.
    bool AdvanceToLevel(int level) {
        for (int second = 0; second < 120; ++second) {
            play.Advance(1s);
            if (GameManage::Instance()) return true;  // the level has begun
            if (play.IsShown("loading-screen") || play.IsShown("cover")) continue;
            if (TutorialHC::Instance()) {  // a tutorial on the map
                std::ranges::copy(FollowTutorial(play), std::back_inserter(tutorialPanels));
                continue;
            }
            const UIPopup* popup = TopPopup();
            std::string screen = popup && popup->HasOpened() ? popup->node().name : "";
            if (screen == "level-start" && GameSetting.Num_Levels == level) return true;
            if (!screen.empty()) SaveScreenshot(screen);
            if (screen == "tutorial-resort") play.Tap("taps");
            else if (screen == "story-resort") play.Tap("button-skip");
            else if (screen == "name") play.Tap("button-ok");
            else if (screen == "daily-bonus" || screen == "achievement-notice")
                level % 2 == 1 ? ClaimReward(screen) : DeclineReward(screen);  // either should work
            else if (screen == "guest-gift") play.Tap("guest-gift/button-close");
            else if (screen == "level-start" || screen == "upgrade") play.Tap(screen + "/button-close");
            else if (auto tutorial = TutorialDecorate::Instance()) FollowResortTutorial(*tutorial);
            // After the tutorials about the resort (TusDecorate) and about replaying, no level opens by itself.
            else if (!popup && (Storage().HasKey("TusDecorate") || HasJustLearntToReplay()))
                play.Tap("button-quick-play");
        }
        return false;
    }
    bool HasJustLearntToReplay() const {
        return !tutorialPanels.empty() && tutorialPanels.back() == LastReplayPanel;
    }
    // Taps what the resort's tutorial highlights. After the first job, goes back to the map.
    void FollowResortTutorial(const TutorialDecorate& tutorial) {
        if (tutorial.CurrentStep == 0 && Missions::DoneJobCount() > 0) {  // the tutorial shows nothing now
            play.Advance(1s);
            if (!TopPopup()) play.Tap("tab-map");
            else if (TopPopup()->node().name == "missions") play.Tap("missions/button-close");
        }
        if (tutorial.CurrentStep == 0) return;
        auto& holes = play.Find<Shade>("tutorial/veil")->holes;
        play.Tap(holes.empty() ? Vec2{0, 100} : holes.front().centre);  // without a hole, anywhere
    }
    // For a daily bonus or an achievement: ClaimReward takes the reward, DeclineReward only closes the screen.
    void ClaimReward(const std::string& screen) {
        rewardScreens.push_back(screen);
        if (screen == "daily-bonus") {
            play.Tap("daily-bonus/button-claim");
            play.Advance(3s);
            play.Tap("daily-bonus/button-close");
        } else {
            play.Tap("toast");  // opens the list of achievements
            play.Advance(1s);
            play.Tap("award/claim");
            play.Advance(3s);
            play.Tap("achievements/button-close");
        }
    }
    void DeclineReward(const std::string& screen) {
        rewardScreens.push_back(screen);
        play.Tap(screen + "/button-close");
    }
    std::vector<std::string> rewardScreens;  // daily bonuses and achievement notices since the last level
    // The panels that the map's tutorials have shown, in order, numbered like those in content/tutorials/map.json.
    std::vector<int> tutorialPanels;

    Playthrough play{{}};
    PlaySession session{play};
};
}

TEST_F(Journey, WorksWhileTheServerIsUnreachable) {
    struct UnreachableServer {  // nothing listens on port 9
        std::string usualAddress = std::exchange(TheSettings().serverAddress, "http://127.0.0.1:9/api2/");
        ~UnreachableServer() { TheSettings().serverAddress = usualAddress; }
    } server;
    PlayFromTitleTo(4);
    EXPECT_EQ(Storage().GetInt("Levels1"), 5);  // the current level of world 1
}

TEST_F(Journey, LeadsFromTheTitleToTheSecondRestaurant) {
    PlayFromTitleTo(10);
    if (HasFatalFailure()) return;
    EXPECT_EQ(tutorialPanels, (std::vector{1, 3, 5, 6, 17, 7, 9, 12, 20, 21, 22, 10, 12, 33}));

    // Ten keys open the gate and the second restaurant, which comes with a reward. The piggy bank is already full
    // enough to be offered, but the gate comes first.
    if (WaitFor("achievement-notice/button-close")) DeclineReward("achievement-notice");
    ASSERT_TRUE(WaitFor("button-find"));
    SaveScreenshot("gate");
    int coins = GameConstan.GetCoin();
    play.Tap("button-find");
    ASSERT_TRUE(WaitFor("button-claim"));
    play.Advance(4s);  // the button appears after the restaurant's lock has dropped
    SaveScreenshot("new-restaurant");
    play.Tap("button-claim");
    play.Advance(4s);
    SaveScreenshot("opened");
    EXPECT_GT(GameConstan.GetCoin(), coins);
    EXPECT_TRUE(Storage().HasKey("UnlockRes2"));
}
