#include "worldmap/Stroll.h"

#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/skeleton/Skeleton.h"

REGISTER_COMPONENT(Stroll);

void Stroll::Fields(FieldList& f) {
    f("to", to);
    f("seconds", seconds);
}

void Stroll::OnStart() { Run(Walk()); }

Task Stroll::Walk() {
    Vec2 ends[]{node().at, to};
    auto* figure = Get<Skeleton>();
    for (int next = 1;; next = 1 - next) {
        if (figure) figure->mirrored = ends[next].x < node().at.x;
        Animate(node()).MoveTo(ends[next]).Over(seconds).Ease(Ease::Linear);
        co_await Seconds(seconds);
    }
}
