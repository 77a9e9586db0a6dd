// Keeps its node at the same distance from an edge of the safe area (the screen without notches), whatever its size.
#pragma once
#include "platform/scene/Component.h"

class EdgeAnchor : public Component {
  public:
    // x: -1 left, 1 right; y: -1 bottom, 1 top; 0: neither. With 0.5, the node moves only half as far as the edge.
    Vec2 edge;

    void Fields(FieldList& f) override;
    void OnUpdate() override;

  private:
    Vec2 appliedOffset;
};
