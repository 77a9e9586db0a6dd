// Clamps a result that was calculated with 64 bits to the range of int, so that huge values in tables or saved games
// don't overflow into negative ones.
#pragma once
#include <algorithm>
#include <cstdint>
#include <limits>

constexpr int ClampToInt(int64_t number) {
    constexpr int64_t min = std::numeric_limits<int>::min(), max = std::numeric_limits<int>::max();
    return static_cast<int>(std::clamp(number, min, max));
}
