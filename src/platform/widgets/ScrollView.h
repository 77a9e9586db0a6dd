// Drags its content, a node larger than its own. Moving the content node and setting the position agree: both read
// and write the same place. A finger that has moved 12 units scrolls and no longer taps what it went down on.
#pragma once
#include "platform/widgets/Touch.h"

class ScrollView : public Touch {
  public:
    Ref<Node> content;  // its first child unless named; its size is what can be scrolled through
    bool horizontal = false, vertical = true;
    bool gives = true;  // a little, at its ends; false where nothing lies beyond them

    Vec2 Position() const;        // 0,0 shows the left and upper end, 1,1 the right and lower one
    void SetPosition(Vec2 part);  // beyond 0..1 is clamped
    // Brings it to the middle, or beside that, as far as the ends allow.
    void Show(const Node& inContent, float overSeconds = 0, Vec2 beside = {});
    void Stop() { pace = {}; }

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnUpdate() override;
    void OnDown(const Pointer& pointer) override;
    void OnUp(const Pointer& pointer) override;
    bool OnDrag(const Pointer& pointer) override;
    bool OnWheel(float lines) override;

  private:
    Vec2 First() const;  // place of the content at position 0,0, and at 1,1
    Vec2 Last() const;
    Vec2 Clamped(Vec2 place) const;
    void Push(Vec2 way);

    Vec2 pace;  // units a second, after the finger let go
    bool held = false;
};
