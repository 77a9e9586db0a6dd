// The first evening of a new player, from the title to the map, all by taps.
#include <gtest/gtest.h>

#include "level/GameManage.h"
#include "platform/store/KeyValueStore.h"
#include "start/Services.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "support/Cook.h"
#include "support/FollowLesson.h"
#include "support/Look.h"
#include "tutorials/TutorialHC.h"

namespace {
struct Journey : testing::Test {
    ~Journey() override { GameSetting = {}, GameConstan = {}; }

    bool Sees(const std::string& name, std::chrono::duration<double> most = 20s) {
        bool seen = play.AdvanceUntil([&] { return play.IsShown(name); }, most);
        if (seen) play.Advance(0.8s);
        return seen;
    }
    bool PlayLevel() {
        if (!play.AdvanceUntil([] { return GameManage::Instance() && GameSetting.isStartGame; }, 30s))
            return false;
        Cook cook(play);
        auto over = [&] { return play.IsShown("button-continue") || GameSetting.isGameLose; };
        for (int i = 0; i < 60 && !over(); ++i) {
            FollowLesson(play);
            cook.PlayUntil([&] { return over() || TutorialHC::Instance(); }, 10s);
            if (i % 4 == 0) Look("level-" + std::to_string(GameSetting.Num_Levels));
        }
        return play.IsShown("button-continue");
    }
    Playthrough play{{}};
};
}

TEST_F(Journey, FromTheTitleThroughTheFirstLevels) {
    TheStage().Open("Loading");
    ASSERT_TRUE(Sees("button-accept"));
    Look("title");
    play.Tap("button-accept");
    for (int level = 1; level <= 10; ++level) {
        SCOPED_TRACE(level);
        ASSERT_TRUE(PlayLevel()) << "coins " << GameSetting.Current_Coins << " dishes "
                                 << GameSetting.Current_Dishes << " likes " << GameSetting.Current_Likes
                                 << " of " << GameSetting.GOAL;
        EXPECT_EQ(GameSetting.Num_Levels, level);
        play.Advance(2s);
        Look("won");
        play.Tap("button-continue");
        ASSERT_TRUE(play.AdvanceUntil([] { return TheStage().SceneName() == "Map1"; }, 20s));
        Look("map");
        if (level == 10) break;
        ASSERT_TRUE(Sees("button-play"));
        Look("level-start");
        play.Tap("button-play");
    }

    // Ten keys open the lock and the next restaurant, which pays its welcome once.
    ASSERT_TRUE(Sees("button-find"));
    Look("lock");
    int coins = GameConstan.GetCoin();
    play.Tap("button-find");
    ASSERT_TRUE(Sees("button-claim"));
    play.Advance(4s);  // it opens first
    Look("new-restaurant");
    play.Tap("button-claim");
    play.Advance(4s);
    Look("opened");
    EXPECT_GT(GameConstan.GetCoin(), coins);
    EXPECT_TRUE(Store().HasKey("UnlockRes2"));
}
