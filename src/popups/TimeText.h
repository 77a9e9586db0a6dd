// Formats times for display.
#pragma once
#include <string>

inline std::string TwoDigits(int number) { return (number < 10 ? "0" : "") + std::to_string(number); }

// "1:05" for the 65 seconds of a level.
inline std::string MinutesAndSeconds(int seconds) {
    return std::to_string(seconds / 60) + ":" + TwoDigits(seconds % 60);
}

// "04:59" for the rest of a wait. `withHours`, where there is room for it: "01:00:05" from one hour on.
inline std::string ClockText(int seconds, bool withHours = false) {
    if (withHours && seconds >= 3600) return TwoDigits(seconds / 3600) + ":" + ClockText(seconds % 3600);
    return TwoDigits(seconds / 60) + ":" + TwoDigits(seconds % 60);
}

// "00:04:59", "73:05:09" for the end of an offer, which may be days away.
inline std::string CountdownText(int seconds) {
    return TwoDigits(seconds / 3600) + ":" + ClockText(seconds % 3600);
}
