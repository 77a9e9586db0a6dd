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

void Camera::Apply() {
    if (zoom <= 0) zoom = 0.01f;  // avoids a division by 0
    Vec2 halfView = TheDevice().canvasSize / (2 * zoom);
    // Keeps the view within the limits, or centres it on them if they are smaller than the view.
    auto clamped = [](float position, float min, float length, float half) {
        return length < 2 * half ? min + length / 2 : std::clamp(position, min + half, min + length - half);
    };
    if (limits.size != Vec2{})
        target = {clamped(target.x, limits.origin.x, limits.size.x, halfView.x),
                  clamped(target.y, limits.origin.y, limits.size.y, halfView.y)};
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
