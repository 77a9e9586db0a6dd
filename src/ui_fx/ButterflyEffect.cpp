/*
 * Runs two tweens on one node, an endless change of scale for the wings and a single flight along
 * the path, whose end removes the node.
 */
#include "ui_fx/ButterflyEffect.h"

#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"

REGISTER_COMPONENT(ButterflyEffect);

void ButterflyEffect::OnStart() {
    // A flight needs a start and an end; with fewer points the node stays in place and isn't
    // removed.
    if (path.size() < 2) return;
    constexpr float FlapSeconds = 0.13f;
    // The wings flap by making the picture narrower and wider.
    Vec2 openWings = node().scale, closedWings = openWings * Vec2{0.25f, 1.05f};
    Animate(node()).ScaleTo(closedWings).Over(FlapSeconds).Ease(Ease::InOutSine).Loop(Forever, LoopKind::BackAndForth);
    node().SetCanvasPosition(path.front());
    Animate(node()).MoveAlong(path).Over(flightSeconds).Delay(delaySeconds).Ease(Ease::Linear).Then([this] {
        node().Remove();
    });
}

void ButterflyEffect::Fields(FieldList& f) {
    f("path", path);
    f("delay", delaySeconds);
    f("seconds", flightSeconds);
}
