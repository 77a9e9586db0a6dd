// The recipe bar at the side of a level, which slides out while a finger rests on it. The first use completes
// its tutorial.
#pragma once
#include "platform/scene/FieldList.h"
#include "platform/widgets/TouchTarget.h"

class UIHoldHandle : public TouchTarget {
  public:
    Actions OnMoveOut, OnMoveIn, OnLearned;
    Actions OnTap;  // a short tap

    void Fields(FieldList& f) override;
    void OnHeld(const Pointer& pointer) override;
    void OnUp(const Pointer& pointer) override;
    void OnClicked(const Pointer& pointer) override;

  private:
    bool isHold = false;
};
