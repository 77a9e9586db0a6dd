/*
 * Loops a node's motion, fading and pictures without end. The node's pose at creation is kept as
 * the rest pose, and each update works out the new pose from it and the running time, so rounding
 * errors don't pile up.
 */
#include "worldmap/MapAnimations.h"

#include <numbers>

#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Image.h"

REGISTER_COMPONENT(MapAnimations);

void MapAnimations::Fields(FieldList& f) {
    f("seconds", seconds);
    f("rises", rises);
    f("rocks", rocks);
    f("grows", grows);
    f("fades", fades);
    f("turns", turns);
    f("drifts", drifts);
    f("ends", ends);
    f("pictures", pictures);
    f("changes", changes);
}

void MapAnimations::OnCreate() {
    Node& self = node();
    rest = self.at, restScale = self.scale, restRotation = self.rotation, restOpacity = self.opacity;
    phase = std::abs(rest.x) * 0.01f;  // neighbours do not keep step
}

void MapAnimations::OnUpdate() {
    time += StepSeconds;
    float part = std::fmod((time + phase) / seconds, 1.0f), circle = 2 * std::numbers::pi_v<float> * part;
    // Swings 0 to 1 and back, but with `fades` climbs to 1 and jumps back to 0.
    float up = fades ? part : 0.5f - 0.5f * std::cos(circle);
    Node& self = node();
    self.at = rest + Vec2{0, rises * up};
    self.scale = restScale * (1 + grows * up);
    // Zero at both ends of the cycle, which hides that jump; the peak is 0.75, at part 0.25.
    if (fades) self.opacity = restOpacity * std::min(1.0f, 4 * part) * (1 - part);
    if (rocks != 0 || turns != 0)
        self.rotation = restRotation + rocks * std::sin(circle) + std::fmod(turns * time, 360.0f);
    if (drifts != 0) {
        // fmod keeps the sign, so a leftward drift can go negative: with ends 0 and 100, -10
        // becomes 90.
        float way = ends.y - ends.x, gone = std::fmod(rest.x - ends.x + drifts * time, way);
        self.at.x = ends.x + (gone < 0 ? gone + way : gone);
    }
    // An empty list would make the modulo below divide by zero.
    if (pictures.empty()) return;
    if (auto* image = Get<Image>())
        image->picture = pictures[static_cast<size_t>(time / changes) % pictures.size()];
}
