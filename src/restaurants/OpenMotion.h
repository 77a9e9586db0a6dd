// A door that opens, or a picture that is replaced for a moment, such as a sleeping cat that wakes up.
#pragma once
#include "restaurants/TriggeredMotion.h"

class OpenMotion : public TriggeredMotion {
  public:
    Vec2 openScale{1, 1};  // this node's scale while open: a turning door looks narrower
    Ref<Node> openNode;    // if set, is shown instead of this node while the door is open or the cat awake

    void Fields(FieldList& f) override;
    void OnUpdate() override;

  private:
    float openness = 0;  // 0 closed, 1 open
};
