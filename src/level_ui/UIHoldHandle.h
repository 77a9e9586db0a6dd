// The bar with the recipes at the side of a level: looks out as long as a finger rests on it. The first time ends the lesson
// about it.
#pragma once
#include "platform/scene/FieldList.h"
#include "platform/widgets/Touch.h"

class UIHoldHandle : public Touch {
  public:
    Actions OnMoveOut, OnMoveIn, OnLearned;
    Actions OnTap;  // a short one

    void Fields(FieldList& f) override;
    void OnHeld(const Pointer& pointer) override;
    void OnUp(const Pointer& pointer) override;
    void OnClicked(const Pointer& pointer) override;

  private:
    bool isHold = false;
};
