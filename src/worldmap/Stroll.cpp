#include "worldmap/Stroll.h"

#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/skeleton/Skeleton.h"

REGISTER_COMPONENT(Stroll);

void Stroll::Fields(FieldList& f) {
    f("way", offset);
    f("seconds", seconds);
}

void Stroll::OnEnable() { Run(Walk()); }

Task Stroll::Walk() {
    co_await NextStep{};  // by then, the scene has set the figure's position
    if (!start) start = node().position;
    StopTweens(node());
    node().position = *start;
    auto* figure = Get<Skeleton>();
    for (Vec2 way = offset;; way = -way) {
        if (figure) figure->mirrored = way.x < 0;
        Animate(node()).MoveBy(way).Over(seconds).Ease(Ease::Linear);
        co_await Seconds(seconds);
    }
}
