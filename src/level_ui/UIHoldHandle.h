// Handles touches of the recipe card at the edge of a kitchen. The card slides out while a finger rests on it, and
// back when the finger is lifted.
#pragma once
#include "platform/scene/FieldList.h"
#include "platform/widgets/TouchTarget.h"

class UIHoldHandle : public TouchTarget {
  public:
    Actions OnMoveOut, OnMoveIn;  // set in the scene: they slide the card out and back
    Actions OnTap;                // after a touch of less than half a second; shows the card briefly

    void Fields(FieldList& f) override;
    void OnHeld(const Pointer& pointer) override;
    void OnUp(const Pointer& pointer) override;
    void OnTapped(const Pointer& pointer) override;

  private:
    bool isHold = false;  // a finger holds the card out
};
