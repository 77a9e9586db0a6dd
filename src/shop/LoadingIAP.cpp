#include "shop/LoadingIAP.h"

#include <cmath>

#include "platform/scene/Stage.h"
#include "platform/widgets/ProgressBar.h"

REGISTER_COMPONENT(LoadingIAP);

namespace {
constexpr double CycleSeconds = 2;  // the bar fills once in this time, then starts again
constexpr double MaxSeconds = 7;  // the bar disappears after this time; the purchase or login can still complete
}

bool LoadingIAP::IsShown() { return static_cast<bool>(FindComponent<LoadingIAP>()); }

void LoadingIAP::Show() {
    if (!IsShown()) TheStage().Spawn("shop/waiting", TheStage().Root());
}

void LoadingIAP::Hide() {
    if (auto bar = FindComponent<LoadingIAP>()) bar->node().Remove();
}

void LoadingIAP::OnEnable() { startTime = TheStage().realTime; }

void LoadingIAP::OnUpdate() {
    double elapsed = TheStage().realTime - startTime;
    if (elapsed >= MaxSeconds) return node().Remove();
    Get<ProgressBar>()->SetValue(static_cast<float>(std::fmod(elapsed, CycleSeconds) / CycleSeconds));
}
