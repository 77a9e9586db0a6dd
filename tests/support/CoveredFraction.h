// Returns the fraction of `below` that lies under `above`, by their bounding boxes.
#pragma once
#include <algorithm>

#include "platform/widgets/Shade.h"

inline float CoveredFraction(const Node& above, const Node& below) {
    const Hole a = HoleAround(above, 0), b = HoleAround(below, 0);  // a hole without a margin is the bounding box
    auto overlap = [](float centre, float half, float otherCentre, float otherHalf) {
        return std::max(0.0f, std::min(centre + half, otherCentre + otherHalf) -
                                  std::max(centre - half, otherCentre - otherHalf));
    };
    return overlap(a.centre.x, a.halfSize.x, b.centre.x, b.halfSize.x) *
           overlap(a.centre.y, a.halfSize.y, b.centre.y, b.halfSize.y) / (4 * b.halfSize.x * b.halfSize.y);
}
