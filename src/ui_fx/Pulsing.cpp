#include "ui_fx/Pulsing.h"

#include "ui_fx/RegisterKinds.h"

namespace {
// Each step is {scale, seconds}; a step that repeats the scale before it is a pause.
constexpr ScaleStep breathe[]{{{0.98f, 1.03f}, 0.6f}, {{1.02f, 0.98f}, 0.6f}};
constexpr ScaleStep swell[]{{{1.1f, 1.1f}, 1}, {{1, 1}, 1}};
constexpr ScaleStep shrink[]{{{0.85f, 0.85f}, 1}, {{1, 1}, 1}};
constexpr ScaleStep pop[]{{{1, 1}, 0.6f}};  // from startScale
constexpr ScaleStep bounce[]{{{1.1f, 1.1f}, 0.2f}, {{0.9f, 0.9f}, 0.2f}, {{1, 1}, 0.2f}};
constexpr ScaleStep throb[]{{{1.2f, 1.2f}, 0.2f}, {{1, 1}, 0.2f}, {{1, 1}, 0.6f}};
constexpr float OpeningSeconds = 1.5f;  // until the buttons of a new screen have come to rest

// Scene files use these names. Clock::Game and Clock::Real say which clock an animation follows; only game time can
// be slowed down or stopped.
constexpr PulseKind kinds[]{
    {.name = "AnimationButtonScale",
     .animation = {breathe, Ease::OutQuad, Clock::Game},
     .repeats = true,
     .delay = OpeningSeconds},
    {.name = "UIEffectButton",
     .animation = {swell, Ease::InOutQuad, Clock::Game},
     .repeats = true,
     .delay = OpeningSeconds},
    {.name = "PlayPoin", .animation = {throb, Ease::OutQuad, Clock::Game}, .repeats = true},
    {.name = "UIAvatarAnimation", .animation = {shrink, Ease::OutQuad, Clock::Real}, .repeats = true},
    {.name = "UIBubbleHandle", .animation = {pop, Ease::OutBack, Clock::Real}, .startScale = 0},
    {.name = "UIBubbleAnimation", .animation = {bounce, Ease::OutBack, Clock::Game}, .fadeSeconds = 1},
};

[[maybe_unused]] const bool registered = RegisterKinds<Pulsing, kinds>();
}

void Pulsing::OnCreate() { restScale = node().scale; }

void Pulsing::OnEnable() {
    if (kind.startScale != 1) node().scale = restScale * kind.startScale;
    if (kind.delay > 0) After(RealSeconds(kind.delay), "pulse", [this] { Play(); });
    else Play();
    if (kind.fadeSeconds > 0) {
        node().opacity = 1;
        Animate(node()).FadeAllTo(0).Delay(0.4f).Over(kind.fadeSeconds).Ease(Ease::Linear).Named("fade");
    }
}

// Each round begins at the present scale. With Tween::Loop, all would begin at the first one, which is too small if the
// player is just pressing the button.
void Pulsing::Play() {
    Tween tween = PlayScaleAnimation(node(), restScale, kind.animation);
    if (kind.repeats) tween.Then([this] { Play(); });
}

void Pulsing::OnDisable() {
    Cancel("pulse");
    StopScaleAnimation(node());
    node().scale = restScale;
}
