#include "worldmap/Stroll.h"

#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/skeleton/Skeleton.h"

REGISTER_COMPONENT(Stroll);

void Stroll::Fields(FieldList& f) {
    f("way", offset);  // to the other end of the walk
    f("seconds", seconds);
}

void Stroll::OnEnable() {
    node().opacity = 0;
    Run(Walk());
}

Task Stroll::Walk() {
    co_await NextStep{};  // until the code that spawned the figure has set its position
    // Only the first time; later, the figure may be anywhere on its way.
    if (!firstPoint) firstPoint = node().position;
    StopTweens(node());
    node().position = *firstPoint;
    Animate(node()).FadeAllTo(1).Over(0.5f);
    auto* figure = Get<Skeleton>();
    const Matrix toCanvas = node().Parent()->ToCanvas();
    if (figure) figure->MatchGroundSpeed((toCanvas * offset - toCanvas * Vec2{}).Length() / seconds);
    for (Vec2 distance = offset;; distance = -distance) {
        if (figure) figure->SetMirrored(distance.x < 0);
        Animate(node()).MoveBy(distance).Over(seconds).Ease(Ease::Linear);
        co_await Seconds(seconds);
    }
}
