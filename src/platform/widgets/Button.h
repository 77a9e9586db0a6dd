// Makes any node with an Image or a size a button. The topmost button under the finger gets the tap.
#pragma once
#include "platform/scene/FieldList.h"
#include "platform/widgets/TouchTarget.h"

class Button : public TouchTarget {
  public:
    Actions OnClick;
    bool interactable = true;
    std::string argument;  // for the OnClick handlers
    bool springs = true;   // shrinks under the finger and springs back

    void Press();  // acts like a tap, even if the button is hidden; does nothing if it isn't interactable

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnDown(const Pointer& pointer) override;
    void OnUp(const Pointer& pointer) override;
    void OnClicked(const Pointer& pointer) override;

  private:
    Vec2 restScale{1, 1};  // while it isn't pressed
    bool isDown = false;
};
