// The calendar of seven gifts: which one is next, and whether it is due today. Whoever comes every day gets them all; whoever
// misses one begins anew.
#pragma once
#include <optional>

#include "platform/base/Calendar.h"

struct DailyGift {
    static constexpr int From = 5;  // level of the first world

    int day = 1;  // of the calendar, 1 to 7
    bool isDue = false;

    static DailyGift Current();
    void Take() const;  // notes it; the next one is due tomorrow

    static DailyGift At(DateTime now, std::optional<DateTime> lastTaken, int nextDay);
    // Within a year; on New Year's Eve nobody comes for gifts, so of an earlier year only the days of the new one count.
    static int DaysBetween(DateTime last, DateTime now);
};
