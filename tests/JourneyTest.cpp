// The first evening of a new player, from the title to the map, all by taps.
#include <gtest/gtest.h>

#include "platform/device/Settings.h"
#include "platform/store/KeyValueStore.h"
#include "start/Services.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "support/Evening.h"
#include "support/Look.h"

namespace {
struct Journey : testing::Test {
    ~Journey() override { GameSetting = {}, GameConstan = {}; }

    bool Sees(const std::string& name) { return evening.Sees(name); }
    bool PlayLevel() { return evening.PlayLevel(); }
    void FromTheTitleTo(int last) {
        TheStage().Open("Loading");
        ASSERT_TRUE(Sees("button-accept"));
        Look("title");
        play.Tap("button-accept");
        for (int level = 1; level <= last; ++level) {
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
            if (level == last) break;
            ASSERT_TRUE(Sees("button-play"));
            Look("level-start");
            if (!FollowLesson(play).empty()) {
                play.Advance(3s);
                play.Tap("upgrade/button-close");
                ASSERT_TRUE(Sees("button-play"));
            }
            play.Tap("button-play");
        }
    }

    Playthrough play{{}};
    Evening evening{play};
};
}

TEST_F(Journey, IsTheSameWithAServerOutOfReach) {
    struct Unreachable {
        std::string real = std::exchange(TheSettings().serverAddress, "http://127.0.0.1:9/api2/");
        ~Unreachable() { TheSettings().serverAddress = real; }
    } server;
    FromTheTitleTo(4);
    EXPECT_EQ(Store().GetInt("Levels1"), 5);
}

TEST_F(Journey, FromTheTitleThroughTheFirstLevels) {
    FromTheTitleTo(10);
    if (HasFatalFailure()) return;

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
