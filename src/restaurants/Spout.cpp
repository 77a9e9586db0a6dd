#include "restaurants/Spout.h"

#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"

REGISTER_COMPONENT(Spout);

void Spout::Fields(FieldList& f) { f("water", water); }

void Spout::OnStart() { Run(Go()); }

Task Spout::Go() {
    constexpr float Raised = 24, Pours = 0.6f, Fills = 4, Falls = 0.18f;  // degrees, seconds
    for (;;) {
        if (water) water->SetActive(true);
        co_await Seconds(Pours);
        if (water) water->SetActive(false);
        Animate(node()).TurnBy(-Raised).Over(0.5f).Ease(Ease::OutBack);
        co_await Seconds(Fills);
        Animate(node()).TurnBy(Raised).Over(Falls).Ease(Ease::InQuad);
        co_await Seconds(Falls);
    }
}
