#include "platform/draw/Camera.h"

#include <algorithm>

#include "platform/device/Device.h"
#include "platform/scene/FieldList.h"

REGISTER_COMPONENT(Camera);

void Camera::LookAt(Vec2 worldPosition, float newZoom) {
    target = worldPosition;
    zoom = newZoom;
    Apply();
}

Vec2 Camera::Clamp(Vec2 worldPosition, float newZoom) const {
    if (limits.size == Vec2{}) return worldPosition;
    const Vec2 halfView = TheDevice().canvasSize / (2 * newZoom);
    // Centres the view on the limits if they are smaller.
    auto clamped = [](float position, float min, float length, float half) {
        return length < 2 * half ? min + length / 2 : std::clamp(position, min + half, min + length - half);
    };
    return {clamped(worldPosition.x, limits.origin.x, limits.size.x, halfView.x),
            clamped(worldPosition.y, limits.origin.y, limits.size.y, halfView.y)};
}

void Camera::Apply() {
    if (zoom <= 0) zoom = 0.01f;  // avoids a division by 0
    target = Clamp(target, zoom);
    node().scale = {zoom, zoom};
    // Moves the world, which is below this node, so that `target` is at the centre of the screen.
    node().position = target * -zoom;
}

Rect Camera::VisibleArea() const {
    Vec2 size = TheDevice().canvasSize / zoom;
    return {target - size / 2, size};
}

Vec2 Camera::ToWorld(Vec2 canvasPosition) const { return node().ToCanvas().Inverse() * canvasPosition; }

void Camera::Fields(FieldList& f) {
    f("looksAt", target);
    f("zoom", zoom);
}
