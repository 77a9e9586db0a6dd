#include "restaurants/OpenMotion.h"

#include <algorithm>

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
    // A node that is only replaced may have a SwayMotion, which also scales it.
    if (openScale != Vec2{1, 1}) node().scale = Lerp({1, 1}, openScale, openness);
    if (!openNode) return;
    // openNode fades in, then this node fades out: in between, both are opaque, so that nothing behind them shines
    // through. This node becomes transparent, not inactive, because inactive nodes aren't updated.
    openNode->SetActive(openness > 0);
    openNode->opacity = std::min(2 * openness, 1.0f);
    node().opacity = std::min(2 - 2 * openness, 1.0f);
}
