// Losing or leaving a level costs a heart, and every half hour one comes back.
#pragma once
#include <optional>

#include "platform/base/Calendar.h"

// Calculates how hearts come back. It neither reads nor writes local storage.
struct HeartClock {
    int hearts = 5;                        // the maximum is GameConstan.maxHeart
    std::optional<DateTime> waitingSince;  // start of the wait for the next heart; empty if it hasn't begun

    HeartClock At(DateTime now) const;      // includes the hearts that have come back by then
    int SecondsToNext(DateTime now) const;  // until the next heart; 0 if none is missing
    friend bool operator==(const HeartClock&, const HeartClock&) = default;
};

HeartClock AddRegeneratedHearts();  // gives the player the hearts that have come back; can be called at any time
bool CanPlay();                     // the player has at least one heart, or hearts are unlimited

// Stored key, set while a heart is held: the game takes a heart when it goes into the background during a level,
// and gives it back when the player returns. If the program is closed instead, the heart is lost, and the key makes
// the map say so.
inline constexpr const char* HeldHeartKey = "HeartHeld";

// Takes a heart and, unlike GameConstan.AddHeart(-1), also starts the wait for the next one. Returns false if the
// player has none or hearts are unlimited.
bool TakeHeart();
