// A bounding box. It starts empty and grows with every point or rectangle added.
#pragma once
#include <algorithm>

#include "platform/base/Vec2.h"

struct Box {
    Vec2 low{1e9f, 1e9f}, high = -low;

    void Add(Vec2 place) {
        low = {std::min(low.x, place.x), std::min(low.y, place.y)};
        high = {std::max(high.x, place.x), std::max(high.y, place.y)};
    }
    void Add(const Matrix& lies, Rect area) {
        for (Vec2 corner : {Vec2{0, 0}, {1, 0}, {0, 1}, {1, 1}}) Add(lies * (area.at + area.size * corner));
    }
    Rect Area() const { return {low, high - low}; }
};
