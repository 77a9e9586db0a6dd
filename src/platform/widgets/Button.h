// A button. Its node needs a size or a picture, which is the area that can be tapped. If this area is small, taps
// right beside it count, too (see TouchTarget::minTouchSize).
#pragma once
#include "platform/scene/FieldList.h"
#include "platform/widgets/TouchTarget.h"

class Button : public TouchTarget {
  public:
    Actions OnClick;
    bool interactable = true;
    std::string argument;           // data for OnClick handlers; no scene or handler uses it yet
    bool hasPressAnimation = true;  // shrinks under the finger and springs back ("springs" in scenes)

    void Press();  // calls OnClick like a tap, even on an inactive node, but not if it isn't interactable

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnDown(const Pointer& pointer) override;
    void OnUp(const Pointer& pointer) override;
    void OnTapped(const Pointer& pointer) override;

  private:
    Vec2 restScale{1, 1};  // the node's scale while the button isn't pressed
    bool isDown = false;
};
