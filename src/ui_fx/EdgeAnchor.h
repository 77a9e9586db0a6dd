// Keeps its node at the same distance from an edge of the screen, even if the screen is wider or taller than
// usual.
#pragma once
#include "platform/scene/Component.h"

class EdgeAnchor : public Component {
  public:
    // x: -1 left, 1 right; y: -1 bottom, 1 top; 0: neither. With a fraction, the node moves only part of the
    // way with the edge.
    Vec2 edge;

    void Fields(FieldList& f) override;
    void OnUpdate() override;

  private:
    Vec2 appliedOffset;
};
