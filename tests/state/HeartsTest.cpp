/*
 * Checks how lost hearts return over time, first with HeartClock alone and then through storage.
 * HeartClock holds the hearts and the start of the wait, and At gives the state at a chosen
 * moment. The second test sets its own clock and lets AddRegeneratedHearts read and update the
 * stored values. The last test checks how seconds are written as a clock.
 */
#include <gtest/gtest.h>

#include <optional>

#include "platform/storage/KeyValueStore.h"
#include "popups/TimeText.h"
#include "state/GameConstan.h"
#include "state/Hearts.h"

namespace {
const DateTime noon = DateTime::Of(2026, 6, 1, 12);

// One heart comes back every 30 minutes, until the player has five.
TEST(HeartClock, HeartsComeBackOneByOne) {
    struct Case {
        const char* name;
        int heartsBefore;
        std::optional<int> secondsWaited;  // since the stored start of the wait; empty if none is stored
        int hearts, secondsToNext;
    };
    for (auto [name, heartsBefore, secondsWaited, hearts, secondsToNext] : {
             Case{"the next heart is on its way", 3, 100, 3, 1700},
             Case{"one heart has come back, and the rest of the time counts", 3, 45 * 60, 4, 900},
             Case{"exactly enough time for all hearts", 3, 3600, 5, 0},
             Case{"the wait began long ago", 0, 86400 * 3, 5, 0},
             Case{"all hearts come back if the clock was set back", 2, -60, 5, 0},
             Case{"no time is stored, so the wait starts now", 2, std::nullopt, 2, 1800},
             Case{"a time is stored although no heart is missing", 5, 100, 5, 0},
         }) {
        HeartClock before{heartsBefore, {}};
        // Negative because the wait began in the past: 45 * 60 seconds puts it at 11:15, which
        // gives one heart for 1800 seconds and leaves 900 of the next 1800. With -60, the start
        // lies a minute after noon.
        if (secondsWaited) before.waitingSince = noon + -*secondsWaited;
        HeartClock after = before.At(noon);
        EXPECT_EQ(after.hearts, hearts) << name;
        EXPECT_EQ(after.SecondsToNext(noon), secondsToNext) << name;
        EXPECT_EQ(after.waitingSince.has_value(), hearts < 5) << name;
        EXPECT_EQ(after.At(noon), after) << name << ": a second call should not change anything";
    }
}

TEST(HeartClock, StartsAgainIfTheStoredTimeIsUnreadable) {
    DateTime now = noon;
    SetClock([&] { return now; });
    Storage().DeleteAll();
    GameConstan.AddHeart(-2);
    Storage().SetString("TimeHeartBar", "yesterday");  // not a date, so the next call starts the wait again
    AddRegeneratedHearts();
    // One second short of a heart, counted from the call that restarted the wait.
    now = now + 1799;
    EXPECT_EQ(AddRegeneratedHearts().hearts, 3);
    now = now + 1;
    EXPECT_EQ(AddRegeneratedHearts().hearts, 4);
    now = now + 1800;
    EXPECT_EQ(AddRegeneratedHearts().hearts, 5);
    EXPECT_FALSE(Storage().HasKey("TimeHeartBar"));
    Storage().DeleteAll();
    // The clock reads the local variable now, so it must be replaced before the test returns.
    SetClock(nullptr);
}

TEST(ClockText, ShowsHoursOnlyOnRequest) {
    EXPECT_EQ(ClockText(299), "04:59");
    EXPECT_EQ(ClockText(7199), "119:59");
    EXPECT_EQ(ClockText(3605, /*withHours=*/true), "01:00:05");
}
}  // namespace
