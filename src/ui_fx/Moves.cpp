/*
 * Each update computes the node's look from the values stored in OnCreate() and the time since
 * then, not from its present state, so changes made elsewhere to its position, scale or rotation
 * are overwritten. Drift() has to run after the position is set: it replaces x and keeps the rise
 * in y.
 */
#include "ui_fx/Moves.h"

#include <numbers>

#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Image.h"

REGISTER_COMPONENT(Moves);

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

void Moves::OnCreate() {
    Node& self = node();
    rest = self.position, restScale = self.scale, restRotation = self.rotation, restOpacity = self.opacity;
    phase = std::abs(rest.x) * 0.01f;  // so that neighbours don't move in step
}

void Moves::OnUpdate() {
    time += StepSeconds;
    // With a cycle of 3 seconds, 4.5 seconds including the phase give 0.5.
    float progress = std::fmod((time + phase) / how.seconds, 1.0f),
          angle = 2 * std::numbers::pi_v<float> * progress;
    // The cosine form goes from 0 to 1 and back, so cycles join smoothly. A fading node jumps from
    // 1 to 0 instead, which its opacity of 0 hides.
    float amount = how.fades ? progress : 0.5f - 0.5f * std::cos(angle);
    Node& self = node();
    self.position = rest + Vec2{0, how.rises * amount};
    self.scale = restScale * (1 + how.grows * amount);
    // Brightest at a quarter of the cycle, with 0.75 of the opacity at rest.
    if (how.fades) self.opacity = restOpacity * std::min(1.0f, 4 * progress) * (1 - progress);
    self.rotation = restRotation + how.rocks * std::sin(angle) + std::fmod(how.turns * time, 360.0f);
    if (how.drifts != 0) Drift();
    if (how.pictures.empty()) return;
    if (auto* image = Get<Image>())
        image->picture = how.pictures[static_cast<size_t>(time / how.changes) % how.pictures.size()];
}

void Moves::Drift() {
    Rect map;
    for (Node* parent = node().Parent(); parent && map.size.x == 0; parent = parent->Parent())
        map = {parent->size * parent->pivot * -1, parent->size};
    float span = map.size.x + 2 * MapMargin, start = map.origin.x - MapMargin;
    // fmod keeps the sign, so drifting left can give a negative distance: with a span of 1600,
    // -100 becomes 1500.
    float travelled = std::fmod(rest.x - start + how.drifts * time, span);
    node().position.x = start + (travelled < 0 ? travelled + span : travelled);
}
