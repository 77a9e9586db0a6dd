#include "platform/draw/Camera.h"

#include "platform/device/Device.h"
#include "platform/scene/FieldList.h"

REGISTER_COMPONENT(Camera);

void Camera::LookAt(Vec2 position, float newZoom) {
    target = position;
    zoom = newZoom;
    Apply();
}

void Camera::Apply() {
    if (zoom <= 0) zoom = 0.01f;
    Vec2 half = TheDevice().canvas / (2 * zoom);
    auto clamped = [](float position, float low, float length, float halfView) {
        return length < 2 * halfView ? low + length / 2
                                     : std::clamp(position, low + halfView, low + length - halfView);
    };
    if (limits.size != Vec2{})
        target = {clamped(target.x, limits.origin.x, limits.size.x, half.x),
                  clamped(target.y, limits.origin.y, limits.size.y, half.y)};
    node().scale = {zoom, zoom};
    node().position = target * -zoom;
}

Rect Camera::View() const {
    Vec2 size = TheDevice().canvas / zoom;
    return {target - size / 2, size};
}

Vec2 Camera::InWorld(Vec2 position) const { return node().ToCanvas().Inverse() * position; }

void Camera::Fields(FieldList& f) {
    f("looksAt", target);
    f("zoom", zoom);
}
