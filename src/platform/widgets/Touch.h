// Anything that hears fingers. Derive from it, or use Blocker (swallows taps), Button, Toggle, ScrollView.
#pragma once
#include "platform/scene/Component.h"

struct Pointer {
    int finger = 0;
    Vec2 place;      // on the canvas
    Vec2 start;      // where it went down
    Vec2 moved;      // since the last drag event
    double heldFor = 0;  // real seconds since it went down
};

class Touch : public Component {
  public:
    Vec2 smallestArea{84, 84};
    bool passesThrough = false;  // hears the tap and lets what lies below hear it, too

    virtual void OnDown(const Pointer&) {}
    virtual void OnUp(const Pointer&) {}        // also when the finger left or the touch was taken over by a scroll view
    virtual void OnClicked(const Pointer&) {}   // down and up on it, without a drag between
    virtual bool OnDrag(const Pointer&) { return false; }  // true: this one takes the drag; else it goes to a parent
    virtual void OnHeld(const Pointer&) {}      // once, after half a second

    virtual bool Hit(Vec2 place) const;  // place on the canvas
};

class Blocker : public Touch {};  // a veil that lets nothing through
