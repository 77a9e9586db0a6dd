// Base class of components that react to touch and mouse: Button, Toggle, ScrollView, Blocker ...
#pragma once
#include "platform/scene/Component.h"

struct Pointer {
    int finger = 0;
    Vec2 position;           // on the canvas
    Vec2 start;              // where the finger went down
    Vec2 delta;              // since the last drag event
    double heldSeconds = 0;  // real seconds since it went down
};

class TouchTarget : public Component {
  public:
    Vec2 smallestArea{84, 84};   // canvas units; makes small pictures easier to hit
    bool passesThrough = false;  // taps also reach what lies below

    virtual void OnDown(const Pointer&) {}
    virtual void OnUp(const Pointer&) {}       // also when another target takes over the drag
    virtual void OnClicked(const Pointer&) {}  // pressed and released on this target, without a drag
    // OnDrag and OnWheel return true if they handle the event. Otherwise it goes to the parents.
    virtual bool OnDrag(const Pointer&) { return false; }
    virtual void OnHeld(const Pointer&) {}  // called once, after half a second
    virtual bool OnWheel(float /*lines*/) { return false; }

    virtual bool HitTest(Vec2 canvasPosition) const;

    void Fields(FieldList& f) override;
};

// Keeps taps from what lies behind: in the area of its node or, if that has no size, on the whole screen.
class Blocker : public TouchTarget {
  public:
    bool HitTest(Vec2 canvasPosition) const override;
};

// Can switch off touch for its node and everything below. Taps then reach what lies behind.
class TouchGroup : public Component {
  public:
    bool ignoresTouch = false;
    void Fields(FieldList& f) override;
};
