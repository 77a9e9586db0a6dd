#include "platform/widgets/TouchTarget.h"

#include "platform/scene/FieldList.h"

REGISTER_COMPONENT(Blocker);
REGISTER_COMPONENT(TouchGroup);

// `smallestArea` is in canvas units. The test uses the units of the node, which may be scaled.
static bool IsWithin(const Node& node, Vec2 smallestArea, Vec2 position) {
    Rect area = node.Bounds();
    Matrix toCanvas = node.ToCanvas();
    Vec2 scale{std::hypot(toCanvas.a, toCanvas.b), std::hypot(toCanvas.c, toCanvas.d)};
    if (scale.x == 0 || scale.y == 0) return false;
    Vec2 minSize{smallestArea.x / scale.x, smallestArea.y / scale.y};
    Vec2 extra{std::max(0.0f, minSize.x - area.size.x), std::max(0.0f, minSize.y - area.size.y)};
    return Rect{area.origin - extra / 2, area.size + extra}.Contains(toCanvas.Inverse() * position);
}

bool TouchTarget::HitTest(Vec2 position) const { return IsWithin(node(), smallestArea, position); }

void TouchTarget::Fields(FieldList& f) {
    f("smallestArea", smallestArea);
    f("passesThrough", passesThrough);
}

// A Blocker without a size covers the whole screen.
bool Blocker::HitTest(Vec2 position) const {
    return node().Bounds().size == Vec2{} || IsWithin(node(), {}, position);
}

void TouchGroup::Fields(FieldList& f) { f("ignoresTouch", ignoresTouch); }
