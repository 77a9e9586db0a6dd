/*
 * Moves its node in a straight line at constant speed, again and again, with a pause before each
 * trip.
 */
#include "restaurants/Travels.h"

#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"

REGISTER_COMPONENT(Travels);

void Travels::Fields(FieldList& f) {
    f("from", from);
    f("to", to);
    f("seconds", seconds);
    f("waits", waits);
    f("comesBack", comesBack);
}

void Travels::OnStart() { Run(Go()); }

Task Travels::Go() {
    for (;;) {
        node().at = from;
        co_await Seconds(waits);
        Animate(node()).MoveTo(to).Over(seconds).Ease(Ease::Linear);
        co_await Seconds(seconds);
        if (!comesBack) continue;
        // The next trip starts where this one ended, so the node doesn't jump.
        std::swap(from, to);
        node().scale.x = -node().scale.x;
    }
}
