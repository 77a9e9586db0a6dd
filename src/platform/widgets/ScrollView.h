// A window onto a larger node, its content. Scrolling changes the position of that node, and other code may do so,
// too. Once a finger has moved 12 units, it scrolls and no longer taps what is under it.
#pragma once
#include "platform/widgets/TouchTarget.h"

class ScrollView : public TouchTarget {
  public:
    Ref<Node> content;  // default: the first child
    bool horizontal = false, vertical = true;
    bool elastic = true;  // can be pulled a little beyond its ends

    Vec2 ScrollFraction() const;            // 0,0 at the upper left end, 1,1 at the lower right
    void SetScrollFraction(Vec2 fraction);  // clamped to 0..1
    // Scrolls until the target is in the middle of the window, or this far from it, as far as the ends allow.
    void ScrollTo(const Node& target, float overSeconds = 0, Vec2 offsetFromMiddle = {});
    void Stop() { velocity = {}; }

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnUpdate() override;
    void OnDown(const Pointer& pointer) override;
    void OnUp(const Pointer& pointer) override;
    bool OnDrag(const Pointer& pointer) override;
    bool OnWheel(float lines) override;

  private:
    Vec2 StartPosition() const;  // position of the content when scrolled to 0,0
    Vec2 EndPosition() const;    // ... to 1,1
    Vec2 Clamped(Vec2 position) const;
    void ScrollBy(Vec2 offset);

    Vec2 velocity;      // units per second; scrolling continues after the finger has let go
    bool held = false;  // by a finger
};
