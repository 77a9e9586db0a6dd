// Returns how much of a node another one can cover, as a fraction of its area.
#pragma once
#include <algorithm>

#include "platform/widgets/Shade.h"

inline float HiddenBy(const Node& above, const Node& below) {
    const Hole a = Around(above, 0), b = Around(below, 0);
    auto common = [](float from, float half, float other, float otherHalf) {
        return std::max(0.0f,
                        std::min(from + half, other + otherHalf) - std::max(from - half, other - otherHalf));
    };
    return common(a.centre.x, a.half.x, b.centre.x, b.half.x) *
           common(a.centre.y, a.half.y, b.centre.y, b.half.y) / (4 * b.half.x * b.half.y);
}
