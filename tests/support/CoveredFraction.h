// Returns the fraction of `below` that lies under `above`, by their bounding boxes.
#pragma once
#include <algorithm>

#include "platform/widgets/Shade.h"

inline float CoveredFraction(const Node& above, const Node& below) {
    // The hole that an overlay would have around a node. Without a margin, it is the node's bounding box.
    const Hole aboveBox = HoleAround(above, 0), belowBox = HoleAround(below, 0);
    auto overlap = [](float centre, float halfSize, float otherCentre, float otherHalfSize) {
        return std::max(0.0f, std::min(centre + halfSize, otherCentre + otherHalfSize) -
                                  std::max(centre - halfSize, otherCentre - otherHalfSize));
    };
    const float belowArea = 4 * belowBox.halfSize.x * belowBox.halfSize.y;
    return overlap(aboveBox.centre.x, aboveBox.halfSize.x, belowBox.centre.x, belowBox.halfSize.x) *
           overlap(aboveBox.centre.y, aboveBox.halfSize.y, belowBox.centre.y, belowBox.halfSize.y) / belowArea;
}
