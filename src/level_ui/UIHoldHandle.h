// The recipe bar at the side of a level. It slides out while a finger rests on it, and back when the finger
// is lifted. Using it once completes its tutorial.
#pragma once
#include "platform/scene/FieldList.h"
#include "platform/widgets/TouchTarget.h"

class UIHoldHandle : public TouchTarget {
  public:
    Actions OnMoveOut, OnMoveIn;  // set in the scene: they slide the bar out and back
    Actions OnLearned;            // after the first use
    Actions OnTap;                // after a short tap

    void Fields(FieldList& f) override;
    void OnHeld(const Pointer& pointer) override;
    void OnUp(const Pointer& pointer) override;
    void OnTapped(const Pointer& pointer) override;

  private:
    bool isHold = false;
};
