// Base class of components that react to touch and mouse: Button, Toggle, ScrollView, Blocker ...
#pragma once
#include "platform/scene/Component.h"

struct Pointer {
    int finger = 0;          // 0 for the mouse
    Vec2 position;           // on the canvas
    Vec2 start;              // where the finger went down
    Vec2 delta;              // since the previous move event
    double heldSeconds = 0;  // real seconds since the finger went down
};

class TouchTarget : public Component {
  public:
    Vec2 minTouchSize{84, 84};   // the touch area is never smaller than this; in canvas units
    bool passesThrough = false;  // taps also reach the targets that this one covers

    virtual void OnDown(const Pointer&) {}
    virtual void OnUp(const Pointer&) {}  // also when another target starts to handle the drag
    // Pressed and released on this target, and no target handled a drag.
    virtual void OnTapped(const Pointer&) {}
    virtual void OnHeld(const Pointer&) {}  // held for half a second without dragging; called once
    // OnDrag and OnWheel return true if they handle the event. Otherwise it goes to the targets on the parents.
    virtual bool OnDrag(const Pointer&) { return false; }
    virtual bool OnWheel(Vec2 /*lines*/) { return false; }  // see Input::Wheel

    virtual bool HitTest(Vec2 canvasPosition) const;

    void Fields(FieldList& f) override;
};

// Stops taps from reaching what lies behind it. It is as large as its node or, if that has no size, as the whole
// screen.
class Blocker : public TouchTarget {
  public:
    bool HitTest(Vec2 canvasPosition) const override;
};

// Can switch off touch for its node and everything below it in the tree. Taps then reach what lies behind.
class TouchGroup : public Component {
  public:
    bool ignoresTouch = false;
    void Fields(FieldList& f) override;
};
