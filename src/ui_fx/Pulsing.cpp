#include "ui_fx/Pulsing.h"

#include "ui_fx/RegisterKinds.h"

namespace {
constexpr Beat breathe[]{{{0.98f, 1.03f}, 0.6f}, {{1.02f, 0.98f}, 0.6f}};
constexpr Beat call[]{{{1.1f, 1.1f}, 1}, {{1, 1}, 1}};
constexpr Beat shrink[]{{{0.85f, 0.85f}, 1}, {{1, 1}, 1}};
constexpr Beat pop[]{{{1, 1}, 0.6f}};
constexpr Beat nod[]{{{1.1f, 1.1f}, 0.2f}, {{0.9f, 0.9f}, 0.2f}, {{1, 1}, 0.2f}};
constexpr Beat blink[]{{{1.2f, 1.2f}, 0.2f}, {{1, 1}, 0.2f}, {{1, 1}, 0.6f}};
constexpr float Opening = 1.5f;  // seconds until the buttons of a new screen have come to rest

constexpr PulseKind kinds[]{
    {.name = "AnimationButtonScale", .rhythm = {breathe, Ease::OutQuad, Time::Game}, .endless = true, .delay = Opening},
    {.name = "UIEffectButton", .rhythm = {call, Ease::InOutQuad, Time::Game}, .endless = true, .delay = Opening},
    {.name = "PlayPoin", .rhythm = {blink, Ease::OutQuad, Time::Game}, .endless = true},
    {.name = "UIAvatarAnimation", .rhythm = {shrink, Ease::OutQuad, Time::Real}, .endless = true},
    {.name = "UIBubbleHandle", .rhythm = {pop, Ease::OutBack, Time::Real}, .first = 0},
    {.name = "UIBubbleAnimation", .rhythm = {nod, Ease::OutBack, Time::Game}, .fades = 1},
};

[[maybe_unused]] const bool registered = RegisterKinds<Pulsing, kinds>();
}

void Pulsing::OnCreate() { rest = node().scale; }

void Pulsing::OnEnable() {
    auto begin = [this] {
        if (!IsRunning()) return;
        Tween tween = PlayBeats(node(), rest, kind.rhythm);
        if (kind.endless) tween.Loop(Forever);
    };
    if (kind.first != 1) node().scale = rest * kind.first;
    if (kind.delay > 0) After(kind.delay, "pulse", begin, Time::Real);
    else begin();
    if (kind.fades > 0) {
        node().opacity = 1;
        Animate(node()).FadeAllTo(0).Delay(0.4f).Over(kind.fades).Ease(Ease::Linear).Named("fades");
    }
}

void Pulsing::OnDisable() {
    Cancel("pulse");
    StopBeats(node());
    node().scale = rest;
}
