/*
 * Runs the click actions on a tap and animates the node's scale: down on touch, then slightly past
 * the original and back on release. Both animations share the name "press", so that each can stop
 * the other.
 */
#include "platform/widgets/Button.h"

#include <utility>

#include "platform/motion/Tween.h"

REGISTER_COMPONENT(Button);

// Taken once, so that pressing again during an animation doesn't make a half-shrunk size the new
// normal.
void Button::OnCreate() { restScale = node().scale; }

void Button::Press() {
    if (interactable) OnClick();
}

void Button::OnDown(const Pointer&) {
    if (!hasPressAnimation || !interactable) return;
    isDown = true;
    StopTweens(node(), "press");
    Vec2 pressedScale = restScale * 0.92f;
    constexpr float HoldSeconds = 60;  // keeps the button small, even if an older tween changes its scale
    Tween press = Animate(node()).ScaleTo(pressedScale).Over(0.06f).RealTime().Named("press");
    press.Next().ScaleTo(pressedScale).Over(HoldSeconds);
}

void Button::OnUp(const Pointer&) {
    // Doesn't check `interactable`, which may have changed since OnDown.
    if (!std::exchange(isDown, false)) return;
    StopTweens(node(), "press");
    // A node with scale 1 grows from 0.92 to 1.03, then settles at 1.
    Tween release = Animate(node()).ScaleTo(restScale * 1.03f).Over(0.09f).RealTime().Named("press");
    release.Next().ScaleTo(restScale).Over(0.12f);
}

void Button::OnTapped(const Pointer&) { Press(); }

void Button::Fields(FieldList& f) {
    f("OnClick", OnClick);
    f("interactable", interactable);
    f("springs", hasPressAnimation);
    TouchTarget::Fields(f);
}
