// The player's position in the calendar of seven daily gifts: which gift is next, and whether it is due today. A
// player who misses a day starts again with the first gift.
#pragma once
#include <optional>

#include "platform/base/Calendar.h"

struct DailyGift {
    static constexpr int FirstLevel = 5;  // the level of the first world that unlocks the gifts

    int day = 1;  // the next gift, 1 to 7
    bool isDue = false;

    static DailyGift Current();
    void MarkTaken() const;  // stores that the gift was taken; the next one is due tomorrow

    static DailyGift At(DateTime now, std::optional<DateTime> lastTaken, int nextDay);
    // Only days of the current year count, so a player who skips New Year's Eve doesn't start again.
    static int DaysBetween(DateTime last, DateTime now);
};
