// The calendar of seven daily gifts: which one is next, and whether it is due today. A player who misses a day starts
// again with the first gift.
#pragma once
#include <optional>

#include "platform/base/Calendar.h"

struct DailyGift {
    static constexpr int FirstLevel = 5;  // the level of the first world that brings the gifts

    int day = 1;  // of the calendar, 1 to 7
    bool isDue = false;

    static DailyGift Current();
    void Take() const;  // stores that it was taken; the next one is due tomorrow

    static DailyGift At(DateTime now, std::optional<DateTime> lastTaken, int nextDay);
    // Days of an earlier year don't count, so a player who doesn't come on New Year's Eve misses nothing.
    static int DaysBetween(DateTime last, DateTime now);
};
