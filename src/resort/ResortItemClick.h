// Handles touches on a piece of the island, such as a house; each of its pictures has this component. After the
// piece has been rebuilt, holding it for half a second lets the player choose another style, and a short tap explains
// that. Moving the finger drags the island.
#pragma once
#include "platform/widgets/TouchTarget.h"

class ResortItemClick : public TouchTarget {
  public:
    ResortItemClick() { minTouchSize = {40, 40}; }  // the default touch areas would overlap when zoomed out

    bool HitTest(Vec2 position) const override;
    void OnDown(const Pointer& pointer) override;
    void OnUp(const Pointer& pointer) override;
    void OnTapped(const Pointer& pointer) override;
    void OnHeld(const Pointer& pointer) override;
    bool OnDrag(const Pointer& pointer) override;

  private:
    Ref<Node> ring;  // fills up around the finger while it is held down
    bool wasHeld = false;
};
