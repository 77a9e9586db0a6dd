// Handles touches on a part of a piece of the island. Holding it for half a second lets the player choose
// another style; moving the finger drags the island instead.
#pragma once
#include "platform/widgets/TouchTarget.h"

class ResortItemClick : public TouchTarget {
  public:
    ResortItemClick() { smallestArea = {40, 40}; }  // the default size would overlap when zoomed out

    void OnDown(const Pointer& pointer) override;
    void OnUp(const Pointer& pointer) override;
    void OnTapped(const Pointer& pointer) override;
    void OnHeld(const Pointer& pointer) override;
    bool OnDrag(const Pointer& pointer) override;

  private:
    Ref<Node> ring;  // fills up around the finger while it is held down
    bool wasHeld = false;
};
