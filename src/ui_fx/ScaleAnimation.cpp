#include "ui_fx/ScaleAnimation.h"

#include <string_view>
#include <utility>

namespace {
constexpr std::string_view TweenName = "scale animation";
}

Tween PlayScaleAnimation(Node& node, Vec2 restScale, const ScaleAnimation& animation) {
    StopTweens(node, TweenName);
    Tween tween = Animate(node);
    for (const ScaleStep& step : animation.steps) {
        const bool isFirst = &step == animation.steps.data();
        if (!isFirst) tween.Next();
        tween.ScaleTo(restScale * step.scale).Over(step.seconds).Ease(animation.ease);
    }
    if (animation.clock == Clock::Real) tween.RealTime();
    return tween.Named(TweenName);
}

void StopScaleAnimation(const Node& node) { StopTweens(node, TweenName); }

namespace {
void PlayFromRest(Node& node, const ScaleAnimation& animation) {
    const Vec2 presentScale = node.scale;
    FinishTweens(node, TweenName);  // ends a running animation at its last step, which is the scale at rest
    const Vec2 restScale = std::exchange(node.scale, presentScale);  // the new one begins where it was
    PlayScaleAnimation(node, restScale, animation);
}
}

void Pulse(Node& target) {
    // The second step only holds the size.
    static constexpr ScaleStep steps[]{{{1.5f, 1.5f}, 0.3f}, {{1.5f, 1.5f}, 0.2f}, {{1, 1}, 0.3f}};
    PlayFromRest(target, {steps, Ease::OutExpo, Clock::Game});
}

void Pop(Node& target) {
    static constexpr ScaleStep steps[]{{{1.3f, 1.3f}, 0.12f}, {{1, 1}, 0.38f}};
    PlayFromRest(target, {steps});
}

void SpringUp(Node& target) {
    static constexpr ScaleStep steps[]{{{0.7f, 0.7f}, 0},
                                       {{1.22f, 1.22f}, 0.16f},
                                       {{0.94f, 0.94f}, 0.14f},
                                       {{1.04f, 1.04f}, 0.14f},
                                       {{1, 1}, 0.14f}};
    PlayFromRest(target, {steps});
}

void Squash(Node& target) {
    static constexpr ScaleStep steps[]{{{1.09f, 0.84f}, 0.06f}, {{0.96f, 1.08f}, 0.1f}, {{1, 1}, 0.18f}};
    PlayFromRest(target, {steps});
}

void Shake(Node& target, float distance) {
    FinishTweens(target, "shake");
    Tween shake = Animate(target);
    for (float factor : {-1, 2, -2, 1})  // left, right, left and back to the start
        shake.MoveBy({factor * distance, 0}).Over(0.06f).Next();
    // The last Next() has begun one more segment, which does nothing.
    shake.MoveBy({0, 0}).Over(0).RealTime().Named("shake");
}
