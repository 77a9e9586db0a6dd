#include "restaurants/Spout.h"

#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"

REGISTER_COMPONENT(Spout);

void Spout::Fields(FieldList& f) { f("water", water); }

void Spout::OnStart() { Run(Cycle()); }

Task Spout::Cycle() {
    constexpr float TiltDegrees = 24, PourSeconds = 0.6f, FillSeconds = 4, FallSeconds = 0.18f;
    for (;;) {
        if (water) water->SetActive(true);  // the scene shows the bamboo pipe tipped over, so it pours first
        co_await Seconds(PourSeconds);
        if (water) water->SetActive(false);
        Animate(node()).TurnBy(-TiltDegrees).Over(0.5f).Ease(Ease::OutBack);  // springs back
        co_await Seconds(FillSeconds);
        Animate(node()).TurnBy(TiltDegrees).Over(FallSeconds).Ease(Ease::InQuad);  // tips over
        co_await Seconds(FallSeconds);
    }
}
