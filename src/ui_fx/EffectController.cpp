/*
 * Spawns particle effects under the root of the stage, on the top layer. A burst plays at one
 * spot; a moving effect gets a node of its own, and a chain of three tween segments starts its
 * trail, moves it and finally removes the node. The callbacks refer to the trail directly, so the
 * node has to stay until the last segment ends.
 */
#include "ui_fx/EffectController.h"

#include <string>
#include <utility>

#include "platform/draw/Layers.h"
#include "platform/draw/Particles.h"
#include "platform/motion/Tween.h"
#include "platform/scene/Stage.h"

void EffectController::RunEffectTransForm(Vec2 position, std::string_view effect) {
    Particles& particles = Burst(effect, TheStage().Root(), position);
    particles.realTime = true;
    particles.node().layer = Layer::Top;
}

void EffectController::MoveEffect(const EffectPath& path, std::function<void()> onArrival) {
    constexpr float TrailSeconds = 2;  // until the last particles have faded
    Node& source = TheStage().Root().AddChild("moving-effect");
    source.layer = Layer::Top;
    source.SetCanvasPosition(path.from);
    auto& trail = source.Add<Particles>();
    trail.repeating = trail.inWorldSpace = true;
    // Three segments: the tween waits, moves, and waits until the trail has faded. The waits animate nothing.
    Tween tween =
        Animate(source).Value(0, 1, [](float) {}).Over(path.timeWait).Then([&trail, effect = std::string(path.effect)] {
            // The name is a copy, because path.effect is only a view and its text may be gone once
            // the wait is over.
            trail.Play(effect);
        });
    // The tween needs a goal in the terms of `position`, so the distance on the canvas is added to
    // it.
    Vec2 goal = source.position + path.to - path.from;
    tween.Next()
        .JumpTo(goal, path.height, path.jumps)
        .Over(path.moveSeconds)
        .Then([&trail, onArrival = std::move(onArrival)] {
            // The caller hears of the arrival now, while the last particles are still fading.
            trail.StopEmitting();
            if (onArrival) onArrival();
        });
    tween.Next().MoveBy({}).Over(TrailSeconds).Then([&source] { source.Remove(); });
}
