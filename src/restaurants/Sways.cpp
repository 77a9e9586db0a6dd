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
    f("seconds", seconds);
}

void Sways::OnStart() {
    place = node().at;
    size = node().scale;
    time = Chance().Part() * seconds;
}

void Sways::OnUpdate() {
    constexpr float Pi = std::numbers::pi_v<float>;
    time += TheStage().GameStep();
    const float side = std::sin(time / seconds * 2 * Pi), angle = turn * side * Pi / 180;
    const float c = std::cos(angle), s = std::sin(angle);
    const Vec2 turned{about.x * c - about.y * s, about.x * s + about.y * c};
    node().rotation = turn * side;
    node().at = place + about - turned + drift * side;
    node().scale = size * (Vec2{1, 1} + (stretch - Vec2{1, 1}) * side);
}
