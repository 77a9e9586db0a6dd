/*
 * On each update, shifts the node by how far the safe area's edges lie from 640 and 360 units
 * either side of the centre, weighted by the size of `edge`.
 */
#include "ui_fx/KeepsToEdge.h"

#include "platform/device/Device.h"
#include "platform/scene/FieldList.h"

REGISTER_COMPONENT(KeepsToEdge);

void KeepsToEdge::Fields(FieldList& f) { f("edge", edge); }

void KeepsToEdge::OnUpdate() {
    Rect safe = TheDevice().safeArea;
    Vec2 offset{edge.x < 0   ? safe.origin.x + 640
                : edge.x > 0 ? safe.origin.x + safe.size.x - 640
                             : 0,
                edge.y < 0   ? safe.origin.y + 360
                : edge.y > 0 ? safe.origin.y + safe.size.y - 360
                             : 0};
    offset = offset * Vec2{std::abs(edge.x), std::abs(edge.y)};
    if (offset == moved) return;
    // Adds only the difference from the last offset, so other changes to the position survive.
    node().position += offset - std::exchange(moved, offset);
}
