#include "ui_fx/Storm.h"

#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"

REGISTER_COMPONENT(Storm);

namespace {
constexpr Vec2 Fall{-160, -480};  // one repeat of the rain's pattern, so that the jump back can't be seen
constexpr float FallSeconds = 0.8f;
// All in seconds. The interval is from the start of one flash to the start of the next.
constexpr float FlashSeconds = 0.15f, FirstFlashAt = 0.6f, FlashInterval = 3.4f;
}

void Storm::OnCreate() { startPosition = node().position; }

void Storm::OnUpdate() {
    time += StepSeconds;  // real time, whatever the speed of game time
    node().position = startPosition + Fall * (std::fmod(time, FallSeconds) / FallSeconds);
    float sinceFirstFlash = time - FirstFlashAt;
    lightning->SetActive(sinceFirstFlash >= 0 && std::fmod(sinceFirstFlash, FlashInterval) < FlashSeconds);
}

void Storm::Fields(FieldList& f) { f("lightning", lightning); }
