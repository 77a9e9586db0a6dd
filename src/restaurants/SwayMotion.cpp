#include "restaurants/SwayMotion.h"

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
    time = TheRandom().Fraction() * seconds;  // so that several lanterns don't swing in step
    strength = IsTriggered() ? 1 : 0;
}

void SwayMotion::OnUpdate() {
    TriggeredMotion::OnUpdate();
    constexpr float Pi = std::numbers::pi_v<float>;
    const float step = TheStage().GameStep();
    time += step;
    // The movement reaches its full strength in half a second, and fades within the duration of one swing.
    strength = std::clamp(strength + (IsTriggered() ? step * 2 : -step / seconds), 0.0f, 1.0f);
    const float swing = std::sin(time / seconds * 2 * Pi) * strength, angle = turn * swing * Pi / 180;
    const float c = std::cos(angle), s = std::sin(angle);
    const Vec2 stretched = Vec2{1, 1} + (stretch - Vec2{1, 1}) * swing, stretchedPivot = pivot * stretched;
    const Vec2 turnedPivot{stretchedPivot.x * c - stretchedPivot.y * s,
                           stretchedPivot.x * s + stretchedPivot.y * c};
    node().rotation = turn * swing;
    // Turning and stretching leave the pivot where it is.
    node().position = restPosition + pivot - turnedPivot + drift * swing;
    node().scale = restScale * stretched;
    if (dimming > 0) node().opacity = 1 - dimming * (1 + swing) / 2;
}
