#include "state/Hearts.h"

#include "platform/storage/KeyValueStore.h"
#include "popups/TimeText.h"
#include "state/GameConstan.h"

namespace {
const DateTime noon = DateTime::Of(2026, 6, 1, 12);

// One heart comes back every 30 minutes, until the player has five.
TEST(HeartClock, HeartsComeBackOneByOne) {
    constexpr int64_t NoTime = -1'000'000'000;
    struct Case {
        const char* name;
        HeartClock before;
        int64_t secondsAgo;  // when the wait began; NoTime if that isn't stored
        int hearts, secondsToNext;
    };
    for (auto [name, before, secondsAgo, hearts, secondsToNext] : {
             Case{"the next heart is on its way", {3, {}}, 100, 3, 1700},
             Case{"one heart has come back, and the rest of the time counts", {3, {}}, 45 * 60, 4, 900},
             Case{"exactly enough time for all hearts", {3, {}}, 3600, 5, 0},
             Case{"long ago", {0, {}}, 86400 * 3, 5, 0},
             Case{"the clock was set back", {2, {}}, -60, 5, 0},
             Case{"no time is stored, so the wait starts now", {2, {}}, NoTime, 2, 1800},
             Case{"a time is stored although no heart is missing", {5, {}}, 100, 5, 0},
         }) {
        if (secondsAgo != NoTime) before.waitingSince = noon + -secondsAgo;
        HeartClock after = before.At(noon);
        EXPECT_EQ(after.hearts, hearts) << name;
        EXPECT_EQ(after.SecondsToNext(noon), secondsToNext) << name;
        EXPECT_EQ(after.waitingSince.has_value(), hearts < 5) << name;
        EXPECT_EQ(after.At(noon), after) << name << ": a second call should not change anything";
    }
}

TEST(HeartClock, HeartsRefillWhileTheMapIsClosed) {
    DateTime now = noon;
    SetClock([&] { return now; });
    Storage().DeleteAll();
    GameConstan.AddHeart(-2);
    Storage().SetString("TimeHeartBar", "yesterday");  // unreadable, so the next call starts the wait again
    RefillHeart();
    now = now + 1799;
    EXPECT_EQ(RefillHeart().hearts, 3);
    now = now + 1;
    EXPECT_EQ(RefillHeart().hearts, 4);
    now = now + 1800;
    EXPECT_EQ(RefillHeart().hearts, 5);
    EXPECT_FALSE(Storage().HasKey("TimeHeartBar"));
    Storage().DeleteAll();
    SetClock(nullptr);
}

TEST(ClockText, ShowsHoursOnlyOnRequest) {
    EXPECT_EQ(ClockText(299), "04:59");
    EXPECT_EQ(ClockText(7199), "119:59");
    EXPECT_EQ(ClockText(3605, true), "01:00:05");
}
}  // namespace
