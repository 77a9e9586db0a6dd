// "04:59" for what is left of a wait; from an hour on "01:00:05", where there is room for it.
#pragma once
#include <string>

inline std::string ClockText(int seconds, bool withHours = false) {
    auto two = [](int number) { return (number < 10 ? "0" : "") + std::to_string(number); };
    if (withHours && seconds >= 3600) return two(seconds / 3600) + ":" + ClockText(seconds % 3600);
    return two(seconds / 60) + ":" + two(seconds % 60);
}
