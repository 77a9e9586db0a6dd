// A button: any node with an Image or a size. The topmost one under the finger gets the tap.
#pragma once
#include "platform/scene/FieldList.h"
#include "platform/widgets/TouchTarget.h"

class Button : public TouchTarget {
  public:
    Actions OnClick;  // several handlers; Set replaces all
    bool interactable = true;
    std::string argument;  // for the handler's own use
    bool springs = true;   // shrinks under the finger and springs back

    void Press();  // same as a tap, even while hidden; does nothing if not interactable

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnDown(const Pointer& pointer) override;
    void OnUp(const Pointer& pointer) override;
    void OnClicked(const Pointer& pointer) override;

  private:
    Vec2 restScale{1, 1};  // scale while nobody presses it
    bool isDown = false;
};
