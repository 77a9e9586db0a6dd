#include "ui_fx/EffectController.h"

#include "platform/draw/Layers.h"
#include "platform/draw/Particles.h"
#include "platform/motion/Tween.h"
#include "platform/scene/Stage.h"

void EffectController::RunEffectTransForm(Vec2 place, std::string_view effect) {
    Particles& sparkles = Burst(effect, TheStage().Root(), place);
    sparkles.realTime = true;
    sparkles.node().layer = Layer::Top;
}

void EffectController::MoveEffect(const EffectWay& way, std::function<void()> arrived) {
    constexpr float Fades = 2;  // seconds for the last particles to fly on
    Node& node = TheStage().Root().AddChild("moving-effect");
    node.layer = Layer::Top;
    node.SetPlaceOnCanvas(way.from);
    auto& trail = node.Add<Particles>();
    trail.repeating = trail.staysBehind = true;
    Tween tween =
        Animate(node).Value(0, 1, [](float) {}).Over(way.timeWait).Then([&trail, effect = std::string(way.effect)] {
            trail.Play(effect);
        });
    Vec2 goal = node.at + way.to - way.from;
    tween.Next().JumpTo(goal, way.height, way.jumps).Over(way.seconds).Then([&trail, arrived = std::move(arrived)] {
        trail.StopEmission();
        if (arrived) arrived();
    });
    tween.Next().MoveBy({}).Over(Fades).Then([&node] { node.Remove(); });
}
