#include "restaurants/CarDonut.h"

#include <cmath>

#include "platform/base/Random.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"

REGISTER_COMPONENT(CarDonut);

void CarDonut::Fields(FieldList& f) {
    f("wheels", wheels);
    f("timeRotion", timeRotion);
    f("PosLeft", PosLeft);
    f("PosRight", PosRight);
}

void CarDonut::OnStart() { Run(Drive()); }

Task CarDonut::Drive() {
    constexpr float PauseSeconds = 5, WheelRadius = 17;
    float wheelTurn = (PosRight.x - PosLeft.x) / WheelRadius * 180 / 3.14159f;  // degrees
    for (;;) {
        bool toRight = TheRandom().Range(0, 2) == 1;  // Range returns 0 or 1 here
        node().position = toRight ? PosLeft : PosRight;
        // The picture shows a car that drives to the right.
        node().scale.x = toRight ? std::abs(node().scale.x) : -std::abs(node().scale.x);
        Animate(node()).MoveTo(toRight ? PosRight : PosLeft).Over(timeRotion).Ease(Ease::Linear);
        for (auto& wheel : wheels)  // mirrored with the car, so they roll the right way in both directions
            if (wheel) Animate(*wheel).TurnBy(-wheelTurn).Over(timeRotion).Ease(Ease::Linear);
        co_await Seconds(timeRotion + PauseSeconds);
    }
}
