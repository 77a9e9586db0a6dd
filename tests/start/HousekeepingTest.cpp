#include <gtest/gtest.h>

#include "platform/storage/KeyValueStore.h"
#include "start/Housekeeping.h"
#include "state/UserDataUtils.h"
#include "support/Playthrough.h"

// Achievement 1 counts the days played, at most one in 24 hours. Its count is stored as "ScoreType1".
TEST(Housekeeping, CountsDaysAndRenewsTheFreeSpin) {
    struct Case {
        const char *lastDayCounted, *lastFreeSpin;
        bool hasNewDay, hasNewSpin;
    };
    for (auto [lastDayCounted, lastFreeSpin, hasNewDay, hasNewSpin] :
         {Case{"2026-05-31 13:10:00", "2026-06-01 00:05:00", false, false},
          {"2026-05-31 11:10:00", "2026-05-31 23:50:00", true, true},  // there is a new free spin from midnight on
          // A time counts as now if it is unreadable, such as the word "yesterday", or in the future.
          {"yesterday", "yesterday", false, false},
          {"2031-01-01 00:00:00", "2031-01-01 00:00:00", false, false}}) {
        Playthrough play({.now = DateTime::Of(2026, 6, 1, 12)});
        UserDataUtils::SetString("TIME_PLAY", lastDayCounted);
        UserDataUtils::SetString("FreeSpin", lastFreeSpin);
        RunHousekeeping();
        EXPECT_EQ(Storage().GetInt("ScoreType1"), hasNewDay) << lastDayCounted;
        // The key exists from when the free spin is used until there is a new one.
        EXPECT_EQ(Storage().HasKey("FreeSpin"), !hasNewSpin) << lastFreeSpin;
        play.now = play.now + 86400;  // one day later
        RunHousekeeping();
        EXPECT_EQ(Storage().GetInt("ScoreType1"), hasNewDay + 1) << lastDayCounted;
        EXPECT_FALSE(Storage().HasKey("FreeSpin")) << lastFreeSpin;
        play.now = play.now + 86400;  // the game stays open
        TheStage().Open("Map1");
        play.Advance(1s);
        EXPECT_EQ(Storage().GetInt("ScoreType1"), hasNewDay + 2) << lastDayCounted;
    }
}
