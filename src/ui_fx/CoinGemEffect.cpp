/*
 * Moves a picture to a target, or lets it rise and fade, and then hides its node. Each effect
 * begins with Restart, whose switch off and on makes OnDisable stop the old tweens and restore
 * what OnCreate recorded. The end of an effect deactivates the node too, so it takes the same way
 * back.
 */
#include "ui_fx/CoinGemEffect.h"

#include <utility>

#include "platform/motion/Tween.h"

REGISTER_COMPONENT(CoinGemEffect);

namespace {
constexpr float GlideSeconds = 1, JumpSeconds = 0.85f, EndScale = 0.6f;
}

void CoinGemEffect::OnCreate() {
    _localPosition = node().position;
    _localScale = node().scale;
}

void CoinGemEffect::OnDisable() {
    StopTweens(node());
    node().position = _localPosition;
    node().scale = _localScale;
    node().opacity = 1;
}

void CoinGemEffect::Restart() {
    node().SetActive(false);  // stops the last animation and puts the picture back
    node().SetActive(true);
}

CoinGemEffect::DoneCallback CoinGemEffect::DeactivateThen(DoneCallback done) {
    return [this, done = std::move(done)] {
        // Comes before the callback, because deactivating afterwards would stop an effect that
        // `done` had just started on this node.
        node().SetActive(false);
        if (done) done();
    };
}

// The landing is worked out before a glide has moved the node: with x at 10 in the parent, 110 on
// the canvas and a target of 300, it is 10 + 300 - 110 = 200.
void CoinGemEffect::AddJump(Tween tween, Vec2 to, DoneCallback done) {
    constexpr float Height = 120;
    // JumpTo takes a position in the parent, but `to` is on the canvas.
    Vec2 landing = node().position + to - node().CanvasPosition(), scale = _localScale * EndScale;
    tween.JumpTo(landing, Height).ScaleTo(scale).Over(JumpSeconds).RealTime().Then(DeactivateThen(std::move(done)));
}

void CoinGemEffect::JumpEffect(Vec2 to, DoneCallback done) {
    Restart();
    AddJump(Animate(node()), to, std::move(done));
}

void CoinGemEffect::JumpEffect(Vec2 via, Vec2 to, DoneCallback done) {
    Restart();
    AddJump(Animate(node()).MoveToCanvas(via).Over(GlideSeconds).Next(), to, std::move(done));
}

void CoinGemEffect::MoveWithSpeed(float seconds, Vec2 target, DoneCallback done) {
    Restart();
    Vec2 scale = _localScale * EndScale;
    Tween tween = Animate(node()).MoveToCanvas(target).ScaleTo(scale).Over(seconds).RealTime();
    tween.Then(DeactivateThen(std::move(done)));
}

void CoinGemEffect::FadEffect(float y, DoneCallback done) {
    Restart();
    constexpr float RiseSeconds = 0.5f, FadeSeconds = 0.75f;
    Animate(node()).MoveToY(y).Over(RiseSeconds).RealTime();
    // The callback belongs to the fade because it outlasts the rise, 0.75 against 0.5 seconds.
    Animate(node()).FadeAllTo(0).Over(FadeSeconds).RealTime().Then(DeactivateThen(std::move(done)));
}
