// Taps at random, even while screens open and close. The game should log no errors and never get stuck.
// SEEDS=300 plays that many sessions, on the map and in levels of all restaurants; SEED=7 plays only the seventh.
#include <gtest/gtest.h>

#include <cstdlib>
#include <random>
#include <string>

#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Input.h"
#include "popups/UIPopup.h"
#include "state/GameSetting.h"
#include "state/LevelProgress.h"
#include "state/Restaurants.h"
#include "support/Equip.h"
#include "support/Playthrough.h"
#include "support/SaveScreenshot.h"
#include "support/ScopedAds.h"
#include "support/SkipMapTutorials.h"
#include "tutorials/TutorialHC.h"

namespace {
struct RandomPlayer {
    explicit RandomPlayer(unsigned seed) : generator(seed) {}
    int Below(int limit) { return static_cast<int>(generator() % static_cast<unsigned>(limit)); }

    // Usually taps a button, sometimes any position, and now and then presses the Back key first.
    void Tap(Playthrough& play) {
        if (Below(15) == 0) TheInput().Press(Input::Key::Back);
        Vec2 position{static_cast<float>(Below(1280) - 640), static_cast<float>(Below(720) - 360)};
        auto buttons = TheStage().Root().GetAllActive<Button>();
        // Ads stay open while the scene changes, so their buttons aren't below Root().
        for (Button* adButton : TheStage().Persistent().GetAllActive<Button>()) buttons.push_back(adButton);
        if (Below(3) > 0 && !buttons.empty())
            position =
                buttons[static_cast<size_t>(Below(static_cast<int>(buttons.size())))]->node().CanvasPosition();
        TheInput().Down(position);
        play.Advance(0.02s * (1 + Below(5)));
        TheInput().Up(position);
        play.Advance(0.02s * (1 + Below(40)));
    }

    std::mt19937 generator;
};

void PlayAtRandom(unsigned seed) {
    RandomPlayer player(seed);
    Playthrough::Start start{.seed = seed};
    if (seed % 5 != 1) {  // plays a level; every fifth session takes place on the map instead
        const Restaurant& restaurant = Restaurants[seed % std::size(Restaurants)];
        start.restaurant = restaurant.id;
        start.level = restaurant.firstLevel + player.Below(restaurant.lastLevel - restaurant.firstLevel + 1);
        start.rank = 1 + player.Below(3);  // the star to win
        if (player.Below(4) > 0)           // otherwise without upgrades, and with tutorials
            start.setUp = [=] { Equip(start.restaurant, start.level, start.rank); };
    }
    SCOPED_TRACE("seed " + std::to_string(seed) + ", restaurant " + std::to_string(start.restaurant) +
                 ", level " + std::to_string(start.level) + "-" + std::to_string(start.rank));
    Playthrough play(start);
    const ScopedAds ads;
    if (!start.restaurant) {
        // The player has won the levels before the current one and knows the map; its tutorials would block most taps.
        const int currentLevel = 9 + static_cast<int>(seed) / 5;
        LevelProgress::SetCurrentLevel(1, currentLevel);
        for (int level = 1; level < currentLevel; ++level) {
            Storage().SetInt("RankLevel_1_" + std::to_string(level), 1);
            LevelProgress::AwardKey(1, level);
        }
        SkipMapTutorials();
        TheStage().Open("Map1");
    }
    play.Advance(2s);
    for (int tap = 0; tap < 150; ++tap) player.Tap(play);
    SaveScreenshot("after-" + std::to_string(seed));
    auto canContinue = [] {
        auto tutorial = TutorialHC::Instance();
        bool onMap = TheStage().SceneName().starts_with("Map") || TheStage().SceneName() == "Resort";
        // In the first levels, no guest gives up, so the level doesn't end by itself.
        bool guestsWaitForever = GameSetting.isStartGame && GameSetting.IDWorldMap == 1 &&
                                 GameSetting.Num_Levels <= 4 && GameSetting.RankLevel == 1;
        return TopPopup() || guestsWaitForever || (tutorial && tutorial->IsPanelShown()) ||
               (onMap && !TheStage().Root().GetAllActive<Button>().empty());
    };
    EXPECT_TRUE(play.AdvanceUntil(canContinue, 400s))
        << "the game is stuck: something should happen, or there should be something to tap";
    SaveScreenshot("end-" + std::to_string(seed));
}
}

TEST(RandomTaps, NeverBreakTheGame) {
    if (const char* seed = std::getenv("SEED")) return PlayAtRandom(static_cast<unsigned>(std::stoul(seed)));
    const char* seedCount = std::getenv("SEEDS");
    for (unsigned seed = 1; seed <= (seedCount ? std::stoul(seedCount) : 4); ++seed) PlayAtRandom(seed);
}
