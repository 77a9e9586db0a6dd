// Formats times for display.
#pragma once
#include <string>

inline std::string TwoDigits(int number) { return (number < 10 ? "0" : "") + std::to_string(number); }

// "1:05": the length of a level, or what is left of it.
inline std::string MinutesAndSeconds(int seconds) {
    return std::to_string(seconds / 60) + ":" + TwoDigits(seconds % 60);
}

// "04:59". From one hour on, the result is "01:00:05" with `withHours`, and "60:05" without.
inline std::string ClockText(int seconds, bool withHours = false) {
    if (withHours && seconds >= 3600) return TwoDigits(seconds / 3600) + ":" + ClockText(seconds % 3600);
    return TwoDigits(seconds / 60) + ":" + TwoDigits(seconds % 60);
}

// "00:04:59", "73:05:09": the time left for an offer, which can last for days. Always shows the hours.
inline std::string CountdownText(int seconds) {
    return TwoDigits(seconds / 3600) + ":" + ClockText(seconds % 3600);
}
