// Buttons with their own press animation. A scene names the kind in place of "Button", for example
// "UIClickHandle": {"OnClick": "ShowTutKey"}. The table in ButtonFeedback.cpp defines all kinds. No scene uses
// UIButtonClickHandle at present.
#pragma once
#include "platform/widgets/Button.h"
#include "ui_fx/Beats.h"

struct PressKind {
    const char* name;
    Rhythm down, up;  // sizes relative to that at rest
};

class ButtonFeedback : public Button {
  public:
    explicit ButtonFeedback(const PressKind& pressKind) : kind(pressKind) { springs = false; }

    void OnCreate() override;
    void OnDown(const Pointer& pointer) override;
    void OnUp(const Pointer& pointer) override;

  private:
    const PressKind& kind;
    Vec2 rest{1, 1};
    bool pressed = false;
};
