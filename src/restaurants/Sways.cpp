/*
 * Applies one sine wave, scaled by a strength that follows the trigger, to its node. OnStart
 * stores the position and scale at rest, and OnUpdate computes from these, so rounding errors
 * don't add up.
 */
#include "restaurants/Sways.h"

#include <numbers>

#include "platform/base/Random.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"

REGISTER_COMPONENT(Sways);

void Sways::Fields(FieldList& f) {
    f("turn", turn);
    f("about", about);
    f("drift", drift);
    f("stretch", stretch);
    f("dims", dims);
    f("seconds", seconds);
    TriggeredMotion::Fields(f);
}

void Sways::OnStart() {
    TriggeredMotion::OnStart();
    position = node().position;
    size = node().scale;
    time = TheRandom().Fraction() * seconds;
    strength = IsTriggered() ? 1 : 0;
}

void Sways::OnUpdate() {
    TriggeredMotion::OnUpdate();
    constexpr float Pi = std::numbers::pi_v<float>;
    const float step = TheStage().GameStep();
    time += step;
    // Growing to full strength takes half a second; fading from it takes `seconds`, 3 by default.
    strength = std::clamp(strength + (IsTriggered() ? step * 2 : -step / seconds), 0.0f, 1.0f);
    const float swing = std::sin(time / seconds * 2 * Pi) * strength, angle = turn * swing * Pi / 180;
    const float c = std::cos(angle), s = std::sin(angle);
    const Vec2 stretched = Vec2{1, 1} + (stretch - Vec2{1, 1}) * swing, pivot = about * stretched;
    const Vec2 turnedPivot{pivot.x * c - pivot.y * s, pivot.x * s + pivot.y * c};
    node().rotation = turn * swing;
    // Cancels the shift that turning and stretching give the pivot, so only the drift moves that
    // point.
    node().position = position + about - turnedPivot + drift * swing;
    node().scale = size * stretched;
    // With dims 0.4, the opacity swings between 1 and 0.6, and is 0.8 at rest.
    if (dims > 0) node().opacity = 1 - dims * (1 + swing) / 2;
}
