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

Vec2 PichZoom::Within(Vec2 place, float zoom) const {
    Vec2 maxOffset = (Island::Size - TheDevice().canvas / zoom) / 2;
    maxOffset = {std::max(0.0f, maxOffset.x), std::max(0.0f, maxOffset.y)};
    return {std::clamp(place.x, -maxOffset.x, maxOffset.x), std::clamp(place.y, -maxOffset.y, maxOffset.y)};
}

void PichZoom::MoveMapToElement(Vec2 place, float zoom, float seconds) {
    moving.Stop();
    zoom = Within(zoom);
    place = Within(place, zoom);
    if (seconds <= 0) return camera->LookAt(place, zoom);
    auto look = [this, from = camera->looksAt, fromZoom = camera->zoom, place, zoom](float progress) {
        camera->LookAt(Mix(from, place, progress), Mix(fromZoom, zoom, progress));
    };
    moving = Animate(node()).Value(0, 1, look).Over(seconds).Ease(Ease::InOutQuad).RealTime();
}

bool PichZoom::LooksAt(Vec2 place, float zoom) const {
    zoom = Within(zoom);
    return std::abs(camera->zoom - zoom) < 0.01f && (Within(place, zoom) - camera->looksAt).Length() < 1;
}

Vec2 PichZoom::OnCanvas(Vec2 place) const { return camera->node().ToCanvas() * place; }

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
    Vec2 before = pointer.place - pointer.moved;
    auto fingers = TheInput().AllDown();
    auto other = std::ranges::find_if(fingers, [&](const Pointer& one) { return one.finger != pointer.finger; });
    if (other == fingers.end()) {
        camera->LookAt(camera->looksAt - pointer.moved / camera->zoom, camera->zoom);
        return true;
    }
    constexpr float MinDistance = 20;  // the distance between touching fingers says nothing
    float distanceBefore = std::max(MinDistance, (before - other->place).Length());
    float distanceNow = std::max(MinDistance, (pointer.place - other->place).Length());
    Zoom(distanceNow / distanceBefore, (before + other->place) / 2);
    camera->LookAt(camera->looksAt - pointer.moved / (2 * camera->zoom), camera->zoom);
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
