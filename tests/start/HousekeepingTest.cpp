#include "start/Housekeeping.h"

#include "platform/storage/KeyValueStore.h"
#include "state/UserDataUtils.h"
#include "support/Playthrough.h"

TEST(Housekeeping, CountsADayEvery24Hours) {
    struct Case {
        const char *lastPlayed, *freeSpin;
        bool countsDay, hasNewSpin;
    };
    for (auto [lastPlayed, freeSpin, countsDay, hasNewSpin] :
         {Case{"2026-05-31 13:10:00", "2026-06-01 00:05:00", false, false},
          {"2026-05-31 11:10:00", "2026-05-31 23:50:00", true, true},  // there is a new free spin from midnight on
          {"yesterday", "yesterday", false, false},  // unreadable, or stored while the clock was ahead: starts again
          {"2031-01-01 00:00:00", "2031-01-01 00:00:00", false, false}}) {
        Playthrough play({.scene = "", .now = DateTime::Of(2026, 6, 1, 12)});
        UserDataUtils::SetString("TIME_PLAY", lastPlayed);
        UserDataUtils::SetString("FreeSpin", freeSpin);
        RunHousekeeping();
        EXPECT_EQ(Storage().GetInt("ScoreType1"), countsDay) << lastPlayed;
        EXPECT_EQ(Storage().HasKey("FreeSpin"), !hasNewSpin) << freeSpin;
        play.now = play.now + 86400;
        RunHousekeeping();
        EXPECT_EQ(Storage().GetInt("ScoreType1"), countsDay + 1) << lastPlayed;
        EXPECT_FALSE(Storage().HasKey("FreeSpin")) << freeSpin;
    }
}
