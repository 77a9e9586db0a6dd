// Keeps its node as close to an edge of the screen as it was drawn, even if the screen is wider or taller.
#pragma once
#include "platform/scene/Component.h"

class KeepsToEdge : public Component {
  public:
    Vec2 edge;  // -1 left or bottom, 1 right or top, 0 neither; fractions for anything in between

    void Fields(FieldList& f) override;
    void OnUpdate() override;

  private:
    Vec2 moved;
};
