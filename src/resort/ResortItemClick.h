// A part of a piece hears fingers: held for half a second, its piece can be given another style. A finger that moves pulls the
// island instead.
#pragma once
#include "platform/widgets/Touch.h"

class ResortItemClick : public Touch {
  public:
    ResortItemClick() { smallestArea = {40, 40}; }  // larger ones would cover their neighbours from afar

    void OnDown(const Pointer& pointer) override;
    void OnUp(const Pointer& pointer) override;
    void OnClicked(const Pointer& pointer) override;
    void OnHeld(const Pointer& pointer) override;
    bool OnDrag(const Pointer& pointer) override;

  private:
    Ref<Node> ring;  // closes under the finger
    bool held = false;
};
