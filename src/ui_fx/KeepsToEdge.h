// On wider and higher screens its node stays as near to an edge as it was drawn.
#pragma once
#include "platform/scene/Component.h"

class KeepsToEdge : public Component {
  public:
    Vec2 edge;  // -1 left or lower, 1 right or upper, 0 neither; parts of it for what stands between

    void Fields(FieldList& f) override;
    void OnUpdate() override;

  private:
    Vec2 moved;
};
