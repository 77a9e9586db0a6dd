#include "restaurants/OpenMotion.h"

#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"

REGISTER_COMPONENT(OpenMotion);

void OpenMotion::Fields(FieldList& f) {
    f("openScale", openScale);
    f("openNode", openNode);
    TriggeredMotion::Fields(f);
}

void OpenMotion::OnUpdate() {
    TriggeredMotion::OnUpdate();
    constexpr float SwingSeconds = 0.2f;
    const float change = TheStage().GameStep() / SwingSeconds;
    openness = std::clamp(openness + (IsTriggered() ? change : -change), 0.0f, 1.0f);
    node().scale = Mix({1, 1}, openScale, openness);
    if (!openNode) return;  // otherwise, openNode replaces this node until it is closed again
    openNode->SetActive(openness > 0);
    node().opacity = openness > 0 ? 0 : 1;
}
