// A lost level costs a heart. Hearts come back one by one, every half an hour after a stored time that moves on with
// each of them. That time is stored only while hearts are missing.
#pragma once
#include <optional>

#include "platform/base/Calendar.h"

// Pure calculation: takes the stored values and returns those to store.
struct HeartClock {
    int hearts = 5;
    std::optional<DateTime> since;  // "TimeHeartBar"

    HeartClock At(DateTime now) const;      // with all the hearts that have come back by then
    int SecondsToNext(DateTime now) const;  // 0 while none is missing
    friend bool operator==(const HeartClock&, const HeartClock&) = default;
};

HeartClock RefillHeart();  // stores the hearts that have come back and returns the result; can be called at any time
bool MayPlay();            // the player has a heart, or unlimited ones

// Key that is stored while a heart is held because the game is hidden, until the player is back or has seen the loss.
inline constexpr const char* HeartHeld = "HeartHeld";

// Takes a heart and starts the clock that brings it back. False if there is none to take or hearts are unlimited.
bool TakeHeart();
