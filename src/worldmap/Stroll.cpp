#include "worldmap/Stroll.h"

#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/skeleton/Skeleton.h"

REGISTER_COMPONENT(Stroll);

void Stroll::Fields(FieldList& f) {
    f("way", way);
    f("seconds", seconds);
}

void Stroll::OnEnable() { Run(Walk()); }

Task Stroll::Walk() {
    co_await NextStep{};  // by then the figure has been placed
    if (!begin) begin = node().position;
    StopTweens(node());
    node().position = *begin;
    auto* figure = Get<Skeleton>();
    for (Vec2 step = way;; step = -step) {
        if (figure) figure->mirrored = step.x < 0;
        Animate(node()).MoveBy(step).Over(seconds).Ease(Ease::Linear);
        co_await Seconds(seconds);
    }
}
