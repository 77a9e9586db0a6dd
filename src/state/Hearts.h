// A lost level costs a heart, and every half hour one comes back. While hearts are missing, the time since which
// the player has been waiting for the next one is stored.
#pragma once
#include <optional>

#include "platform/base/Calendar.h"

// Calculates how hearts come back. It neither reads nor writes local storage.
struct HeartClock {
    int hearts = 5;
    std::optional<DateTime> since;  // start of the wait for the next heart; stored as "TimeHeartBar"

    HeartClock At(DateTime now) const;      // adds the hearts that have come back by then
    int SecondsToNext(DateTime now) const;  // until the next heart; 0 if none is missing
    friend bool operator==(const HeartClock&, const HeartClock&) = default;
};

HeartClock RefillHeart();  // gives the player the hearts that have come back; can be called at any time
bool CanPlay();            // the player has at least one heart, or hearts are unlimited

// Stored key. A player who leaves the game during a level loses a heart and gets it back on return. The key exists
// until then or, if the program was closed, until the map has told the player about the loss.
inline constexpr const char* HeldHeartKey = "HeartHeld";

// Takes a heart, which comes back later. Returns false if the player has none or hearts are unlimited.
bool TakeHeart();
