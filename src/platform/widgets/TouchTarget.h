// Anything that reacts to fingers. Derive from it, or use Blocker (blocks taps), Button, Toggle or ScrollView.
#pragma once
#include "platform/scene/Component.h"

struct Pointer {
    int finger = 0;
    Vec2 position;       // on the canvas
    Vec2 start;          // where the finger went down
    Vec2 moved;          // since the last drag event
    double heldFor = 0;  // real seconds since it went down
};

class TouchTarget : public Component {
  public:
    Vec2 smallestArea{84, 84};   // canvas units; makes small pictures easier to hit
    bool passesThrough = false;  // what lies below gets the taps, too

    virtual void OnDown(const Pointer&) {}
    virtual void OnUp(const Pointer&) {}       // also if something else takes over a drag
    virtual void OnClicked(const Pointer&) {}  // pressed and released on it, without a drag
    // Returns true to take over the drag. Otherwise the parents are asked.
    virtual bool OnDrag(const Pointer&) { return false; }
    virtual void OnHeld(const Pointer&) {}  // once, after half a second
    virtual bool OnWheel(float /*lines*/) { return false; }

    virtual bool Hit(Vec2 canvasPosition) const;

    void Fields(FieldList& f) override;
};

// Blocks all taps: on its node or, if that has no size, on the whole screen.
class Blocker : public TouchTarget {
  public:
    bool Hit(Vec2 canvasPosition) const override;
};

// While `deaf` is set, its node and everything below ignore fingers. The taps go to what lies behind.
class TouchGroup : public Component {
  public:
    bool deaf = false;
    void Fields(FieldList& f) override;
};
