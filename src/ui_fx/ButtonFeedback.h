// Buttons with special press animations. Scenes write the name of an animation in place of "Button", for example
// "UIClickHandle": {"OnClick": "ShowTutKey"}. The table in ButtonFeedback.cpp defines the animations. No scene uses
// the one called UIButtonClickHandle at present.
#pragma once
#include "platform/widgets/Button.h"
#include "ui_fx/ScaleAnimation.h"

struct PressAnimation {
    const char* name;
    ScaleAnimation down, up;  // on pressing and releasing; `up` is empty if `down` already ends at the normal size
};

class ButtonFeedback : public Button {
  public:
    // Turns off the press animation that other buttons have.
    explicit ButtonFeedback(const PressAnimation& pressAnimation) : animation(pressAnimation) {
        hasPressAnimation = false;
    }

    void OnCreate() override;
    void OnDown(const Pointer& pointer) override;
    void OnUp(const Pointer& pointer) override;

  private:
    const PressAnimation& animation;
    Vec2 restScale{1, 1};
    bool isPressed = false;
};
