// A button. The player can tap it anywhere within its node's bounds. If these are small, taps right beside them
// count, too (see TouchTarget::minTouchSize).
#pragma once
#include "platform/scene/FieldList.h"
#include "platform/widgets/TouchTarget.h"

class Button : public TouchTarget {
  public:
    Actions OnClick;
    bool interactable = true;
    bool hasPressAnimation = true;  // shrinks under the finger and springs back ("springs" in scenes)

    void Press();  // calls OnClick like a tap, even on an inactive node, but only if `interactable` is set

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnDown(const Pointer& pointer) override;
    void OnUp(const Pointer& pointer) override;
    void OnTapped(const Pointer& pointer) override;

  private:
    Vec2 restScale{1, 1};  // the node's original scale, restored after a press
    bool isDown = false;
};
