// A door that opens, or a picture that gives way to another one for a moment: a cat that looks up.
#pragma once
#include "restaurants/TriggeredMotion.h"

class Opens : public TriggeredMotion {
  public:
    Vec2 leaf{1, 1};  // scale of the open door, squeezed towards its hinge
    Ref<Node> into;   // or the node that shows in its place

    void Fields(FieldList& f) override;
    void OnUpdate() override;

  private:
    float openness = 0;  // 0 closed, 1 open
};
