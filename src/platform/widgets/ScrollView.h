// A viewport onto a larger node, the content. Scrolling moves the content node; other code may move it, too. When
// the finger has moved 12 units, a touch starts to scroll and no longer counts as a tap on a button in the content.
#pragma once
#include "platform/widgets/TouchTarget.h"

class ScrollView : public TouchTarget {
  public:
    Ref<Node> content;  // default: the first child
    bool horizontal = false, vertical = true;
    bool elastic = true;     // the content can be pulled beyond its ends and springs back
    bool blockMove = false;  // ignores fingers and wheel, during a tutorial

    // 0,0 at the upper left end, 1,1 at the lower right; outside this range while pulled beyond an end.
    Vec2 ScrollFraction() const;
    void SetScrollFraction(Vec2 fraction);  // clamped to 0..1
    // Scrolls until the target is in the middle of the viewport, or `offsetFromMiddle` away from there. Stops at
    // the ends. If `seconds` is 0, jumps at once.
    void ScrollTo(const Node& target, float seconds = 0, Vec2 offsetFromMiddle = {});
    // 1 scrolls one page towards the end, -1 towards the beginning. Only for vertical lists.
    void TurnPage(int direction);
    void Stop();  // ends any running movement
    // Ends the movement that continues after a flick, but not that of ScrollTo.
    void StopMomentum() { velocity = {}; }
    bool IsFast() const;  // after a flick: too fast for the player to aim at a button in it

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnUpdate() override;
    void OnDown(const Pointer& pointer) override;
    void OnUp(const Pointer& pointer) override;
    bool OnDrag(const Pointer& pointer) override;
    bool OnWheel(Vec2 lines) override;

  private:
    Vec2 StartPosition() const;  // position of the content when ScrollFraction() is 0,0
    Vec2 EndPosition() const;    // ... when it is 1,1
    Vec2 Clamped(Vec2 position) const;
    void ScrollBy(Vec2 offset);
    void MoveTo(Vec2 position, float seconds);  // stops at the ends

    Vec2 velocity;            // units per second
    double lastDragTime = 0;  // Stage::realTime when the finger last moved the content
    bool isFingerDown = false;
};
