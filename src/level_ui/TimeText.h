// "1:05" for 65 seconds.
#pragma once
#include <string>

inline std::string MinutesAndSeconds(int seconds) {
    int rest = seconds % 60;
    // Seconds below ten get a leading zero: 600 gives "10:00".
    return std::to_string(seconds / 60) + (rest < 10 ? ":0" : ":") + std::to_string(rest);
}
