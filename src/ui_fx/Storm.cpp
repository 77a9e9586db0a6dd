#include "ui_fx/Storm.h"

#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"

REGISTER_COMPONENT(Storm);

namespace {
constexpr Vec2 Fall{-160, -480};
constexpr float FallTakes = 0.8f;
constexpr float Flash = 0.15f, FirstFlash = 0.6f, Between = 3.4f;  // seconds
}

void Storm::OnCreate() { rest = node().at; }

void Storm::OnUpdate() {
    time += StepSeconds;
    node().at = rest + Fall * (std::fmod(time, FallTakes) / FallTakes);
    float since = time - FirstFlash;
    lightning->SetActive(since >= 0 && std::fmod(since, Between) < Flash);
}

void Storm::Fields(FieldList& f) { f("lightning", lightning); }
