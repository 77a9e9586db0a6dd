// The player's position in the calendar of seven daily gifts: which gift is next, and whether it is due today. A
// player who misses a day starts again with the first gift.
#pragma once
#include <optional>

#include "platform/base/Calendar.h"

struct DailyGift {
    static constexpr int FirstLevel = 5;  // the gifts start when the player reaches this level of world 1
    static constexpr const char* LastTakenKey = "TimeLogin";  // stored key: when the player took the last gift

    int day = 1;               // number of the next gift, 1 to 7
    bool isAvailable = false;  // the player can take it today

    static DailyGift Current();  // from the saved game
    void MarkTaken() const;      // stores that the gift was taken; the next one is due tomorrow

    // Calculates what Current() returns. `nextDay` is the stored number of the next gift.
    static DailyGift At(DateTime now, std::optional<DateTime> lastTaken, int nextDay);
    // Days before 1 January of the current year aren't counted. A player who returns on 1 January therefore never
    // has to start again, however long they were away.
    static int DaysThisYearSince(DateTime last, DateTime now);
};
