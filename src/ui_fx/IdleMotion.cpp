#include "ui_fx/IdleMotion.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Image.h"

REGISTER_COMPONENT(IdleMotion);

namespace {
constexpr float MapMargin = 300;  // drifting nodes leave and return this far outside the map, out of sight
}

void Movement::Fields(FieldList& f) {
    f("seconds", cycleSeconds);
    f("rises", riseHeight);
    f("rocks", rockAngle);
    f("grows", growth);
    f("fades", fadesWhileRising);
    f("turns", turnSpeed);
    f("drifts", driftSpeed);
    f("pictures", pictures);
    f("changes", pictureSeconds);
}

void IdleMotion::OnCreate() {
    Node& self = node();
    restPosition = self.position;
    restScale = self.scale;
    restRotation = self.rotation;
    restOpacity = self.opacity;
    phaseSeconds = std::abs(restPosition.x) * 0.01f;  // a head start, so that neighbours don't move in step
}

void IdleMotion::OnUpdate() {
    elapsedSeconds += StepSeconds;
    float progress = std::fmod((elapsedSeconds + phaseSeconds) / movement.cycleSeconds, 1.0f),
          angle = 2 * std::numbers::pi_v<float> * progress;
    // A fading node, such as steam, only rises and then starts again. Other nodes move back and forth.
    float amount = movement.fadesWhileRising ? progress : 0.5f - 0.5f * std::cos(angle);
    Node& self = node();
    self.position = restPosition + Vec2{0, movement.riseHeight * amount};
    self.scale = restScale * (1 + movement.growth * amount);
    // Fades in during the first quarter of the cycle, and out until its end.
    if (movement.fadesWhileRising) self.opacity = restOpacity * std::min(1.0f, 4 * progress) * (1 - progress);
    self.rotation = restRotation + movement.rockAngle * std::sin(angle) +
                    std::fmod(movement.turnSpeed * elapsedSeconds, 360.0f);
    if (movement.driftSpeed != 0) Drift();
    if (movement.pictures.empty()) return;
    if (auto* image = Get<Image>())
        image->picture =
            movement.pictures[static_cast<size_t>((elapsedSeconds + phaseSeconds) / movement.pictureSeconds) %
                              movement.pictures.size()];
}

void IdleMotion::Drift() {
    Rect map;  // the nearest parent that has a size
    for (Node* parent = node().Parent(); parent && map.size.x == 0; parent = parent->Parent())
        map = {parent->size * parent->pivot * -1, parent->size};
    float span = map.size.x + 2 * MapMargin, start = map.origin.x - MapMargin;
    float travelled = std::fmod(restPosition.x - start + movement.driftSpeed * elapsedSeconds, span);
    node().position.x = start + (travelled < 0 ? travelled + span : travelled);
}
