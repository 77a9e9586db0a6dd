#include "platform/widgets/TouchTarget.h"

#include <algorithm>
#include <cmath>

#include "platform/scene/FieldList.h"

REGISTER_COMPONENT(Blocker);
REGISTER_COMPONENT(TouchGroup);

// Whether a position on the canvas is within the node's bounds. Bounds smaller than `minCanvasSize` are enlarged
// to that size around their centre, so that small buttons are easy to hit.
static bool IsWithin(const Node& node, Vec2 minCanvasSize, Vec2 position) {
    Rect area = node.Bounds();
    Matrix toCanvas = node.ToCanvas();
    Vec2 scale{std::hypot(toCanvas.a, toCanvas.b), std::hypot(toCanvas.c, toCanvas.d)};
    if (scale.x == 0 || scale.y == 0) return false;
    Vec2 minSize{minCanvasSize.x / scale.x, minCanvasSize.y / scale.y};  // in the node's own units
    Vec2 extra{std::max(0.0f, minSize.x - area.size.x), std::max(0.0f, minSize.y - area.size.y)};
    return Rect{area.origin - extra / 2, area.size + extra}.Contains(toCanvas.Inverse() * position);
}

bool TouchTarget::HitTest(Vec2 position) const { return IsWithin(node(), minTouchSize, position); }

void TouchTarget::Fields(FieldList& f) {
    f("smallestArea", minTouchSize);
    f("passesThrough", passesThrough);
}

// A Blocker without a size covers the whole screen.
bool Blocker::HitTest(Vec2 position) const {
    return node().Bounds().size == Vec2{} || IsWithin(node(), {}, position);
}

void TouchGroup::Fields(FieldList& f) { f("ignoresTouch", ignoresTouch); }
