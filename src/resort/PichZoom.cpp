#include "resort/PichZoom.h"

#include "platform/device/Device.h"
#include "platform/scene/FieldList.h"
#include "platform/widgets/Input.h"
#include "resort/Island.h"

REGISTER_COMPONENT(PichZoom);

namespace {
constexpr float WheelNotch = 1.12f;
}

void PichZoom::OnCreate() { camera->limits = {Island::Size * -0.5f, Island::Size}; }

// Limits the zoom. Wide or tall windows can't zoom out as far as others, because the sea ends at the edge of the island.
float PichZoom::Within(float zoom) const {
    Vec2 canvas = TheDevice().canvas;
    return std::clamp(zoom, std::max({Far, canvas.x / Island::Size.x, canvas.y / Island::Size.y}), Near);
}

Vec2 PichZoom::Within(Vec2 position, float zoom) const {
    Vec2 maxOffset = (Island::Size - TheDevice().canvas / zoom) / 2;
    maxOffset = {std::max(0.0f, maxOffset.x), std::max(0.0f, maxOffset.y)};
    return {std::clamp(position.x, -maxOffset.x, maxOffset.x), std::clamp(position.y, -maxOffset.y, maxOffset.y)};
}

void PichZoom::MoveMapToElement(Vec2 position, float zoom, float seconds) {
    moving.Stop();
    zoom = Within(zoom);
    position = Within(position, zoom);
    if (seconds <= 0) return camera->LookAt(position, zoom);
    auto look = [this, from = camera->target, fromZoom = camera->zoom, position, zoom](float progress) {
        camera->LookAt(Mix(from, position, progress), Mix(fromZoom, zoom, progress));
    };
    moving = Animate(node()).Value(0, 1, look).Over(seconds).Ease(Ease::InOutQuad).RealTime();
}

bool PichZoom::LooksAt(Vec2 position, float zoom) const {
    zoom = Within(zoom);
    return std::abs(camera->zoom - zoom) < 0.01f && (Within(position, zoom) - camera->target).Length() < 1;
}

Vec2 PichZoom::OnCanvas(Vec2 position) const { return camera->node().ToCanvas() * position; }

void PichZoom::Zoom(float times, Vec2 around) {
    Vec2 anchor = camera->InWorld(around);
    float zoom = Within(camera->zoom * times);
    camera->LookAt(anchor - around / zoom, zoom);
}

void PichZoom::OnUpdate() {
    if (camera->zoom != Within(camera->zoom)) Zoom(1, {});  // the window has changed its size
}

void PichZoom::OnDown(const Pointer&) {
    if (!blockMove) moving.Stop();
}

bool PichZoom::OnDrag(const Pointer& pointer) {
    if (blockMove) return false;
    moving.Stop();
    Vec2 before = pointer.position - pointer.moved;
    auto fingers = TheInput().AllDown();
    auto other = std::ranges::find_if(fingers, [&](const Pointer& one) { return one.finger != pointer.finger; });
    if (other == fingers.end()) {
        camera->LookAt(camera->target - pointer.moved / camera->zoom, camera->zoom);
        return true;
    }
    constexpr float MinDistance = 20;  // the distance between touching fingers says nothing
    float distanceBefore = std::max(MinDistance, (before - other->position).Length());
    float distanceNow = std::max(MinDistance, (pointer.position - other->position).Length());
    Zoom(distanceNow / distanceBefore, (before + other->position) / 2);
    camera->LookAt(camera->target - pointer.moved / (2 * camera->zoom), camera->zoom);
    return true;
}

bool PichZoom::OnWheel(float lines) {
    if (blockMove) return false;
    moving.Stop();
    Zoom(std::pow(WheelNotch, lines), {});
    return true;
}

void PichZoom::Fields(FieldList& f) {
    f("camera", camera);
    TouchTarget::Fields(f);
}
