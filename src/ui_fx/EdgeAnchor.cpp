#include "ui_fx/EdgeAnchor.h"

#include <cmath>
#include <utility>

#include "platform/device/Device.h"
#include "platform/scene/FieldList.h"

REGISTER_COMPONENT(EdgeAnchor);

void EdgeAnchor::Fields(FieldList& f) { f("edge", edge); }

void EdgeAnchor::OnUpdate() {
    constexpr Vec2 HalfCanvas{640, 360};
    Rect safe = TheDevice().safeArea;
    // How far the edge of the safe area is from the edge of the standard canvas, for which scenes are laid out.
    // `edge` is negative for the left and bottom edges, positive for the right and top ones.
    Vec2 offset{edge.x < 0   ? safe.origin.x + HalfCanvas.x
                : edge.x > 0 ? safe.origin.x + safe.size.x - HalfCanvas.x
                             : 0,
                edge.y < 0   ? safe.origin.y + HalfCanvas.y
                : edge.y > 0 ? safe.origin.y + safe.size.y - HalfCanvas.y
                             : 0};
    // With a fraction in `edge`, the node moves only part of the way.
    offset = offset * Vec2{std::abs(edge.x), std::abs(edge.y)};
    if (offset == appliedOffset) return;
    node().position += offset - std::exchange(appliedOffset, offset);
}
