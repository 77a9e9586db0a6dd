#include "ui_fx/Moves.h"

#include <numbers>

#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Image.h"

REGISTER_COMPONENT(Moves);

namespace {
constexpr float Beyond = 300;  // distance from the edge of the map at which nothing can be seen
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
    rest = self.at, restScale = self.scale, restRotation = self.rotation, restOpacity = self.opacity;
    phase = std::abs(rest.x) * 0.01f;  // so that neighbours move out of step
}

void Moves::OnUpdate() {
    time += StepSeconds;
    float part = std::fmod((time + phase) / how.seconds, 1.0f), circle = 2 * std::numbers::pi_v<float> * part;
    float up = how.fades ? part : 0.5f - 0.5f * std::cos(circle);
    Node& self = node();
    self.at = rest + Vec2{0, how.rises * up};
    self.scale = restScale * (1 + how.grows * up);
    if (how.fades) self.opacity = restOpacity * std::min(1.0f, 4 * part) * (1 - part);
    self.rotation = restRotation + how.rocks * std::sin(circle) + std::fmod(how.turns * time, 360.0f);
    if (how.drifts != 0) Drift();
    if (how.pictures.empty()) return;
    if (auto* image = Get<Image>())
        image->picture = how.pictures[static_cast<size_t>(time / how.changes) % how.pictures.size()];
}

void Moves::Drift() {
    Rect map;
    for (Node* above = node().Parent(); above && map.size.x == 0; above = above->Parent())
        map = {above->size * above->pivot * -1, above->size};
    float way = map.size.x + 2 * Beyond, first = map.at.x - Beyond;
    float gone = std::fmod(rest.x - first + how.drifts * time, way);
    node().at.x = first + (gone < 0 ? gone + way : gone);
}
