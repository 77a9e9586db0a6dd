#include "ui_fx/IdleMotion.h"

#include <numbers>

#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Image.h"

REGISTER_COMPONENT(IdleMotion);

namespace {
constexpr float MapMargin = 300;  // how far beyond the edge of the map things are out of sight
}

void Movement::Fields(FieldList& f) {
    f("seconds", seconds);
    f("rises", rises);
    f("rocks", rocks);
    f("grows", grows);
    f("fades", fades);
    f("turns", turns);
    f("drifts", drifts);
    f("pictures", pictures);
    f("changes", changes);
}

void IdleMotion::OnCreate() {
    Node& self = node();
    rest = self.position, restScale = self.scale, restRotation = self.rotation, restOpacity = self.opacity;
    phase = std::abs(rest.x) * 0.01f;  // so that neighbours don't move in step
}

void IdleMotion::OnUpdate() {
    time += StepSeconds;
    float progress = std::fmod((time + phase) / movement.seconds, 1.0f),
          angle = 2 * std::numbers::pi_v<float> * progress;
    float amount = movement.fades ? progress : 0.5f - 0.5f * std::cos(angle);
    Node& self = node();
    self.position = rest + Vec2{0, movement.rises * amount};
    self.scale = restScale * (1 + movement.grows * amount);
    if (movement.fades) self.opacity = restOpacity * std::min(1.0f, 4 * progress) * (1 - progress);
    self.rotation = restRotation + movement.rocks * std::sin(angle) + std::fmod(movement.turns * time, 360.0f);
    if (movement.drifts != 0) Drift();
    if (movement.pictures.empty()) return;
    if (auto* image = Get<Image>())
        image->picture =
            movement.pictures[static_cast<size_t>(time / movement.changes) % movement.pictures.size()];
}

void IdleMotion::Drift() {
    Rect map;
    for (Node* parent = node().Parent(); parent && map.size.x == 0; parent = parent->Parent())
        map = {parent->size * parent->pivot * -1, parent->size};
    float span = map.size.x + 2 * MapMargin, start = map.origin.x - MapMargin;
    float travelled = std::fmod(rest.x - start + movement.drifts * time, span);
    node().position.x = start + (travelled < 0 ? travelled + span : travelled);
}
