// A bounding box. It starts empty and grows to contain every point and rectangle that is added.
#pragma once
#include <algorithm>

#include "platform/base/Vec2.h"

struct BoundingBox {
    Vec2 min{1e9f, 1e9f}, max = -min;  // inverted, so that the first point sets both

    void Add(Vec2 point) {
        min = {std::min(min.x, point.x), std::min(min.y, point.y)};
        max = {std::max(max.x, point.x), std::max(max.y, point.y)};
    }
    // Adds the rectangle's corners after transforming them.
    void Add(const Matrix& transform, Rect rect) {
        for (Vec2 corner : {Vec2{0, 0}, {1, 0}, {0, 1}, {1, 1}})
            Add(transform * (rect.origin + rect.size * corner));
    }
    // Add something first: the size of an empty box is negative.
    Rect ToRect() const { return {min, max - min}; }
};
