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
    f("turnsRound", turnsRound);
    f("fades", fades);
}

void TravelLoop::OnStart() { Run(Travel()); }

Task TravelLoop::Travel() {
    const bool hasFirstDelay = firstDelay >= 0;
    for (float pause = hasFirstDelay ? firstDelay : delay;; pause = delay) {
        node().position = from;
        if (fades) node().opacity = 0;
        co_await Seconds(pause);
        if (fades)
            Animate(node()).FadeAllTo(1).Over(0.2f * seconds).Next().FadeAllTo(0).Over(0.8f * seconds).Ease(Ease::InQuad);
        Tween trip = Animate(node()).MoveTo(to).Over(seconds).Ease(Ease::Linear);
        // Waiting for `seconds` would be a step too short: the tween would then move the node to `to` once more.
        co_await Until([trip] { return !trip.IsRunning(); });
        if (!comesBack) continue;
        std::swap(from, to);
        if (turnsRound) node().scale.x = -node().scale.x;  // mirrored, so that it faces the other way
    }
}
