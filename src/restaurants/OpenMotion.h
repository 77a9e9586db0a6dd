// A door that opens, or a picture that is replaced for a moment, such as a cat that looks up.
#pragma once
#include "restaurants/TriggeredMotion.h"

class OpenMotion : public TriggeredMotion {
  public:
    Vec2 openScale{1, 1};  // of the door, which is squeezed towards its hinge
    Ref<Node> openNode;    // or a node that is shown instead of this one

    void Fields(FieldList& f) override;
    void OnUpdate() override;

  private:
    float openness = 0;  // 0 closed, 1 open
};
