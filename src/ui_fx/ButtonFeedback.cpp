#include "ui_fx/ButtonFeedback.h"

#include <utility>

#include "ui_fx/RegisterKinds.h"

namespace {
// Each step is {scale, seconds}.
constexpr ScaleStep shrink[]{{{0.7f, 0.7f}, 0.2f}};
constexpr ScaleStep tremble[]{{{1, 1}, 0.15f},         {{1.01f, 1.01f}, 0.04f}, {{0.98f, 0.98f}, 0.04f},
                              {{1.01f, 1.01f}, 0.04f}, {{0.98f, 0.98f}, 0.04f}, {{1, 1}, 0.04f}};
constexpr ScaleStep dip[]{{{0.7f, 0.7f}, 0.15f},   {{1, 1}, 0.15f},         {{1.01f, 1.01f}, 0.03f},
                          {{0.98f, 0.98f}, 0.03f}, {{1.01f, 1.01f}, 0.03f}, {{0.98f, 0.98f}, 0.03f},
                          {{1, 1}, 0.03f}};
constexpr ScaleStep wobble[]{{{1.08f, 0.94f}, 0.1f}, {{1, 1.1f}, 0.1f}, {{1.08f, 0.94f}, 0.1f}, {{1, 1}, 0.1f}};

// Each row becomes a component: {its name in scene files, animation when pressed, animation when released}
constexpr PressAnimation pressAnimations[]{
    {"UIButtonHandle", {shrink}, {tremble}},  // stays small while the finger is down
    {"UIButtonClickHandle", {dip}, {}},
    {"UIClickHandle", {wobble}, {}},
};

[[maybe_unused]] const bool registered = RegisterKinds<ButtonFeedback, pressAnimations>();
}

void ButtonFeedback::OnCreate() {
    Button::OnCreate();
    restScale = node().scale;
}

void ButtonFeedback::OnDown(const Pointer&) {
    isPressed = interactable;
    if (isPressed) PlayScaleAnimation(node(), restScale, animation.down);
}

void ButtonFeedback::OnUp(const Pointer&) {
    if (std::exchange(isPressed, false) && !animation.up.steps.empty())
        PlayScaleAnimation(node(), restScale, animation.up);
}
