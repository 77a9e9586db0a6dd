#include "start/Housekeeping.h"

#include "platform/storage/KeyValueStore.h"
#include "state/UserDataUtils.h"
#include "support/Playthrough.h"

// The day count is the score of the first achievement.
TEST(Housekeeping, CountsADayEvery24Hours) {
    struct Case {
        const char *lastPlayed, *freeSpin;  // when a day was last counted, and when the free spin was last used
        bool countsDay, hasNewSpin;
    };
    for (auto [lastPlayed, freeSpin, countsDay, hasNewSpin] :
         {Case{"2026-05-31 13:10:00", "2026-06-01 00:05:00", false, false},
          {"2026-05-31 11:10:00", "2026-05-31 23:50:00", true, true},  // a new free spin is available from midnight on
          {"yesterday", "yesterday", false, false},  // an unreadable time or one in the future: the wait starts again
          {"2031-01-01 00:00:00", "2031-01-01 00:00:00", false, false}}) {
        Playthrough play({.now = DateTime::Of(2026, 6, 1, 12)});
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
