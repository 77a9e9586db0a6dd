#include "restaurants/Sways.h"

#include <numbers>

#include "platform/base/Random.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "state/LevelEvents.h"

REGISTER_COMPONENT(Sways);

void Sways::Fields(FieldList& f) {
    f("turn", turn);
    f("about", about);
    f("drift", drift);
    f("stretch", stretch);
    f("dims", dims);
    f("seconds", seconds);
    f("forGuests", forGuests);
}

void Sways::OnStart() {
    place = node().at;
    size = node().scale;
    time = Chance().Part() * seconds;
    if (!forGuests) return;
    strength = 0;
    Hear(LevelEvent::GuestAtEntrance, *this, [this](const LevelNews&) { left = seconds; });
}

void Sways::OnUpdate() {
    constexpr float Pi = std::numbers::pi_v<float>;
    const float step = TheStage().GameStep();
    time += step;
    if (forGuests) {
        left -= step;
        strength = std::clamp(strength + (left > 0 ? step * 2 : -step / seconds), 0.0f, 1.0f);
    }
    const float side = std::sin(time / seconds * 2 * Pi) * strength, angle = turn * side * Pi / 180;
    const float c = std::cos(angle), s = std::sin(angle);
    const Vec2 turned{about.x * c - about.y * s, about.x * s + about.y * c};
    node().rotation = turn * side;
    node().at = place + about - turned + drift * side;
    node().scale = size * (Vec2{1, 1} + (stretch - Vec2{1, 1}) * side);
    if (dims > 0) node().opacity = 1 - dims * (1 + side) / 2;
}
