// Buttons with a press animation of their own. Scenes use the name of a kind in place of "Button", for example
// "UIClickHandle": {"OnClick": "ShowTutKey"}. The table in ButtonFeedback.cpp defines the kinds. No scene uses
// UIButtonClickHandle at present.
#pragma once
#include "platform/widgets/Button.h"
#include "ui_fx/ScaleAnimation.h"

struct PressKind {
    const char* name;
    ScaleAnimation down, up;  // for pressing and releasing; if `up` is empty, `down` ends at the normal size
};

class ButtonFeedback : public Button {
  public:
    explicit ButtonFeedback(const PressKind& pressKind) : kind(pressKind) { hasPressAnimation = false; }

    void OnCreate() override;
    void OnDown(const Pointer& pointer) override;
    void OnUp(const Pointer& pointer) override;

  private:
    const PressKind& kind;
    Vec2 restScale{1, 1};
    bool isPressed = false;
};
