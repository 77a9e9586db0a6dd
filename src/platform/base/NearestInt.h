// A sum or product of what tables and saved games say, where it would not fit: it stops at the largest number instead of
// turning into debts.
#pragma once
#include <algorithm>
#include <cstdint>
#include <limits>

constexpr int NearestInt(int64_t number) {
    constexpr int64_t least = std::numeric_limits<int>::min(), most = std::numeric_limits<int>::max();
    return static_cast<int>(std::clamp(number, least, most));
}
