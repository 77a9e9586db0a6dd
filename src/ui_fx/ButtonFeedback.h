// Buttons that answer the finger in a way of their own: a scene names the kind in place of "Button", for example
// "UIClickHandle": {"OnClick": "ShowTutKey"}. The kinds and what they do stand in one table in ButtonFeedback.cpp.
// No scene uses UIButtonClickHandle now.
#pragma once
#include "platform/widgets/Button.h"
#include "ui_fx/Beats.h"

struct PressKind {
    const char* name;
    Rhythm down, up;  // times the size at rest
};

class ButtonFeedback : public Button {
  public:
    explicit ButtonFeedback(const PressKind& its) : kind(its) { springs = false; }

    void OnCreate() override;
    void OnDown(const Pointer& pointer) override;
    void OnUp(const Pointer& pointer) override;

  private:
    const PressKind& kind;
    Vec2 rest{1, 1};
    bool pressed = false;
};
