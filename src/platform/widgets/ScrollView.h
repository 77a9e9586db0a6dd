// Scrolls its content, a node larger than its own. The position of the content node is the scroll position,
// so either can be changed. A finger that has moved 12 units scrolls and no longer taps what is under it.
#pragma once
#include "platform/widgets/TouchTarget.h"

class ScrollView : public TouchTarget {
  public:
    Ref<Node> content;  // default: the first child; its size is the area to scroll through
    bool horizontal = false, vertical = true;
    bool gives = true;  // can be pulled a little beyond its ends; false if there is nothing to see there

    Vec2 Position() const;            // 0,0 is the upper left end, 1,1 the lower right
    void SetPosition(Vec2 position);  // clamped to 0..1
    // Scrolls the node to the middle, or `beside` it, as far as the ends allow.
    void Show(const Node& target, float overSeconds = 0, Vec2 beside = {});
    void Stop() { velocity = {}; }

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnUpdate() override;
    void OnDown(const Pointer& pointer) override;
    void OnUp(const Pointer& pointer) override;
    bool OnDrag(const Pointer& pointer) override;
    bool OnWheel(float lines) override;

  private:
    Vec2 StartPosition() const;  // where the content lies at position 0,0, and at 1,1
    Vec2 EndPosition() const;
    Vec2 Clamped(Vec2 position) const;
    void ScrollBy(Vec2 offset);

    Vec2 velocity;  // units per second, after the finger has let go
    bool held = false;
};
