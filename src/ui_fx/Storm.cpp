#include "ui_fx/Storm.h"

#include <cmath>

#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"

REGISTER_COMPONENT(Storm);

namespace {
// How far the rain falls before it jumps back: the distance at which its pattern repeats.
constexpr Vec2 FallDistance{-160, -480};
constexpr float FallSeconds = 0.8f;
// All in seconds. The interval is from the start of one flash to the start of the next.
constexpr float FlashSeconds = 0.15f, FirstFlashAt = 0.6f, FlashInterval = 3.4f;
}

void Storm::OnCreate() { startPosition = node().position; }

void Storm::OnUpdate() {
    elapsedSeconds += StepSeconds;  // real time, whatever the speed of game time
    // The node is the picture of the rain.
    node().position = startPosition + FallDistance * (std::fmod(elapsedSeconds, FallSeconds) / FallSeconds);
    float sinceFirstFlash = elapsedSeconds - FirstFlashAt;
    lightning->SetActive(sinceFirstFlash >= 0 && std::fmod(sinceFirstFlash, FlashInterval) < FlashSeconds);
}

void Storm::Fields(FieldList& f) { f("lightning", lightning); }
