// Hearts are lost with levels and come back one by one, every half an hour since a mark that moves on with each of them.
// The mark is stored exactly while hearts are missing.
#pragma once
#include <optional>

#include "platform/base/Calendar.h"

// Pure: what is stored goes in, what is to be stored comes out.
struct HeartClock {
    int hearts = 5;
    std::optional<DateTime> since;  // "TimeHeartBar"

    HeartClock At(DateTime now) const;      // with all hearts that have come back by then
    int SecondsToNext(DateTime now) const;  // 0 while none is missing
    friend bool operator==(const HeartClock&, const HeartClock&) = default;
};

HeartClock RefillHeart();  // brings what is stored up to date; whoever needs to know the hearts may ask at any time
bool MayPlay();            // has a heart, or unlimited ones

// Stored with a heart that is held while the game is out of sight, until the player is back or has been told that it is gone.
inline constexpr const char* HeartHeld = "HeartHeld";

// One heart less, and the clock that brings them back runs. False if there was none to take or if they are unlimited now.
bool TakeHeart();
