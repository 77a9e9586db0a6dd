// Clamps sums and products of table or saved values to the range of int, so that huge amounts don't overflow
// into negative ones.
#pragma once
#include <algorithm>
#include <cstdint>
#include <limits>

constexpr int ClampToInt(int64_t number) {
    constexpr int64_t min = std::numeric_limits<int>::min(), max = std::numeric_limits<int>::max();
    return static_cast<int>(std::clamp(number, min, max));
}
