// A bounding box. It starts empty and grows to contain every point and rectangle that is added.
#pragma once
#include <algorithm>

#include "platform/base/Vec2.h"

struct Box {
    Vec2 low{1e9f, 1e9f}, high = -low;

    void Add(Vec2 point) {
        low = {std::min(low.x, point.x), std::min(low.y, point.y)};
        high = {std::max(high.x, point.x), std::max(high.y, point.y)};
    }
    void Add(const Matrix& transform, Rect rect) {
        for (Vec2 corner : {Vec2{0, 0}, {1, 0}, {0, 1}, {1, 1}})
            Add(transform * (rect.origin + rect.size * corner));
    }
    Rect Area() const { return {low, high - low}; }
};
