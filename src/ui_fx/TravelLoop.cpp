#include "ui_fx/TravelLoop.h"

#include <utility>

#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"

REGISTER_COMPONENT(TravelLoop);

void TravelLoop::Fields(FieldList& f) {
    f("from", from);
    f("to", to);
    f("seconds", seconds);
    f("delay", delay);
    f("firstDelay", firstDelay);
    f("comesBack", comesBack);
    f("fades", fades);
}

void TravelLoop::OnStart() { Run(Travel()); }

Task TravelLoop::Travel() {
    const bool hasFirstDelay = firstDelay >= 0;
    for (float pause = hasFirstDelay ? firstDelay : delay;; pause = delay) {
        node().position = from;
        co_await Seconds(pause);
        Animate(node()).MoveTo(to).Over(seconds).Ease(Ease::Linear);
        if (fades) {
            node().opacity = 1;
            Animate(node()).FadeAllTo(0).Over(seconds).Ease(Ease::InQuad);
        }
        co_await Seconds(seconds);
        if (!comesBack) continue;
        std::swap(from, to);
        node().scale.x = -node().scale.x;  // mirrored, so that it faces the other way
    }
}
