// A door that opens, or a picture that is replaced for a moment, such as a cat that looks up.
#pragma once
#include "restaurants/TriggeredMotion.h"

class OpenMotion : public TriggeredMotion {
  public:
    // While triggered, this node has `openScale`, like a door that turns on its hinge, or `openNode` replaces it.
    Vec2 openScale{1, 1};
    Ref<Node> openNode;

    void Fields(FieldList& f) override;
    void OnUpdate() override;

  private:
    float openness = 0;  // 0 closed, 1 open
};
