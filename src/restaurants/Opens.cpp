/*
 * Moves a fraction up to 1 in 0.2 seconds while triggered and back to 0 afterwards, so a change of
 * direction midway continues from the current scale.
 */
#include "restaurants/Opens.h"

#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"

REGISTER_COMPONENT(Opens);

void Opens::Fields(FieldList& f) {
    f("leaf", leaf);
    f("into", into);
    Stirred::Fields(f);
}

void Opens::OnUpdate() {
    Stirred::OnUpdate();
    constexpr float Swings = 0.2f;  // seconds
    const float step = TheStage().GameStep() / Swings;
    part = std::clamp(part + (IsStirred() ? step : -step), 0.0f, 1.0f);
    node().scale = Mix({1, 1}, leaf, part);
    if (!into) return;
    into->SetActive(part > 0);
    node().opacity = part > 0 ? 0 : 1;
}
