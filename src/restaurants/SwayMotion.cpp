#include "restaurants/SwayMotion.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "platform/base/Random.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"

REGISTER_COMPONENT(SwayMotion);

void SwayMotion::Fields(FieldList& f) {
    f("turn", turn);
    f("pivot", pivot);
    f("drift", drift);
    f("stretch", stretch);
    f("dimming", dimming);
    f("seconds", seconds);
    TriggeredMotion::Fields(f);
}

void SwayMotion::OnStart() {
    TriggeredMotion::OnStart();
    restPosition = node().position;
    restScale = node().scale;
    time = TheRandom().Fraction() * seconds;  // so that several lanterns don't swing in unison
    strength = IsTriggered() ? 1 : 0;
}

void SwayMotion::OnUpdate() {
    TriggeredMotion::OnUpdate();
    constexpr float Pi = std::numbers::pi_v<float>;
    const float stepSeconds = TheStage().GameStep();
    time += stepSeconds;
    // The movement reaches its full strength in half a second, and fades within the duration of one swing.
    strength = std::clamp(strength + (IsTriggered() ? stepSeconds * 2 : -stepSeconds / seconds), 0.0f, 1.0f);
    // `swing` moves between -1 and 1, the two ends of the movement.
    const float swing = std::sin(time / seconds * 2 * Pi) * strength, angle = turn * swing * Pi / 180;
    const float cosine = std::cos(angle), sine = std::sin(angle);
    const Vec2 stretched = Vec2{1, 1} + (stretch - Vec2{1, 1}) * swing, stretchedPivot = pivot * stretched;
    const Vec2 turnedPivot{stretchedPivot.x * cosine - stretchedPivot.y * sine,
                           stretchedPivot.x * sine + stretchedPivot.y * cosine};
    node().rotation = turn * swing;
    // Turning and stretching leave the pivot where it is.
    node().position = restPosition + pivot - turnedPivot + drift * swing;
    node().scale = restScale * stretched;
    if (dimming > 0) node().opacity = 1 - dimming * (1 + swing) / 2;
}
