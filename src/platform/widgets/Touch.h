// Anything that hears fingers. Derive from it, or use Blocker (swallows taps), Button, Toggle, ScrollView.
#pragma once
#include "platform/scene/Component.h"

struct Pointer {
    int finger = 0;
    Vec2 place;          // on the canvas
    Vec2 start;          // where it went down
    Vec2 moved;          // since the last drag event
    double heldFor = 0;  // real seconds since it went down
};

class Touch : public Component {
  public:
    Vec2 smallestArea{84, 84};   // canvas units: small pictures are easier to hit than to see
    bool passesThrough = false;  // hears the tap and lets what lies below hear it, too

    virtual void OnDown(const Pointer&) {}
    virtual void OnUp(const Pointer&) {}       // also when a drag was taken over by another one
    virtual void OnClicked(const Pointer&) {}  // down and up on it, without a drag between
    // True: this one takes the drag. Else its parents are asked.
    virtual bool OnDrag(const Pointer&) { return false; }
    virtual void OnHeld(const Pointer&) {}  // once, after half a second
    virtual bool OnWheel(float /*lines*/) { return false; }

    virtual bool Hit(Vec2 placeOnCanvas) const;

    void Fields(FieldList& f) override;
};

// A veil that lets nothing through. On a node without a size it covers the whole screen.
class Blocker : public Touch {
  public:
    bool Hit(Vec2 placeOnCanvas) const override;
};

// Everything below its node hears no fingers while `deaf` is set; the taps go to what lies behind.
class TouchGroup : public Component {
  public:
    bool deaf = false;
    void Fields(FieldList& f) override;
};
