#include "resort/PichZoom.h"

#include <algorithm>
#include <cmath>

#include "platform/device/Device.h"
#include "platform/scene/FieldList.h"
#include "platform/widgets/Input.h"
#include "resort/Island.h"

REGISTER_COMPONENT(PichZoom);

namespace {
constexpr float ZoomPerLine = 1.12f;  // the zoom factor for each line that the mouse wheel scrolls
constexpr Vec2 ScreenCentre{0, 0};
}  // namespace

// The centre of the island is at 0,0.
void PichZoom::OnCreate() {
    constexpr Vec2 Sea{0, Island::SeaBelow};
    camera->limits = {.origin = Island::Size * -0.5f - Sea, .size = Island::Size + Sea};
}

// Wide or tall windows can't zoom out as far as others, because nothing is drawn beyond the edge of the island.
float PichZoom::ClampZoom(float zoom) const {
    Vec2 canvas = TheDevice().canvasSize;
    return std::clamp(zoom, std::max({MinZoom, canvas.x / Island::Size.x, canvas.y / Island::Size.y}), MaxZoom);
}

void PichZoom::MoveMapToElement(Vec2 position, float zoom, float seconds) {
    cameraTween.Stop();
    zoom = ClampZoom(zoom);
    position = camera->Clamp(position, zoom);
    if (seconds <= 0) return camera->LookAt(position, zoom);
    auto look = [this, from = camera->target, fromZoom = camera->zoom, position, zoom](float progress) {
        camera->LookAt(Lerp(from, position, progress), Lerp(fromZoom, zoom, progress));
    };
    cameraTween = Animate(node()).Value(0, 1, look).Over(seconds).Ease(Ease::InOutQuad).RealTime();
}

bool PichZoom::LooksAt(Vec2 position, float zoom) const {
    zoom = ClampZoom(zoom);
    return std::abs(camera->zoom - zoom) < 0.01f && (camera->Clamp(position, zoom) - camera->target).Length() < 1;
}

void PichZoom::ZoomBy(float factor, Vec2 centre) {
    Vec2 islandPosition = camera->ToWorld(centre);  // stays at `centre`, except near the edge of the island
    float zoom = ClampZoom(camera->zoom * factor);
    camera->LookAt(islandPosition - centre / zoom, zoom);
}

void PichZoom::OnUpdate() {
    // After a change of the window size, the zoom may be too small. ZoomBy corrects it.
    if (camera->zoom != ClampZoom(camera->zoom)) ZoomBy(1, ScreenCentre);
}

void PichZoom::OnDown(const Pointer&) {
    if (!blockMove) cameraTween.Stop();
}

bool PichZoom::OnDrag(const Pointer& pointer) {
    if (blockMove) return false;
    cameraTween.Stop();
    Vec2 previousPosition = pointer.position - pointer.delta;
    auto fingers = TheInput().ActivePointers();
    auto other =
        std::ranges::find_if(fingers, [&](const Pointer& touch) { return touch.finger != pointer.finger; });
    if (other == fingers.end()) {
        camera->LookAt(camera->target - pointer.delta / camera->zoom, camera->zoom);
        return true;
    }
    constexpr float MinDistance = 20;  // fingers that nearly touch would make the zoom jump
    float distanceBefore = std::max(MinDistance, (previousPosition - other->position).Length());
    float distanceNow = std::max(MinDistance, (pointer.position - other->position).Length());
    ZoomBy(distanceNow / distanceBefore, (previousPosition + other->position) / 2);
    // Each of the two fingers contributes half of the drag.
    camera->LookAt(camera->target - pointer.delta / (2 * camera->zoom), camera->zoom);
    return true;
}

bool PichZoom::OnWheel(Vec2 lines) {
    if (blockMove) return false;
    cameraTween.Stop();
    ZoomBy(std::pow(ZoomPerLine, lines.y), ScreenCentre);
    return true;
}

void PichZoom::Fields(FieldList& f) {
    f("camera", camera);
    TouchTarget::Fields(f);
}
