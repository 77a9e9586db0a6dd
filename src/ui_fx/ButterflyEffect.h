// Crosses the scene along some places, flapping its wings, and is gone. Some come later.
#pragma once
#include "platform/scene/Component.h"

class ButterflyEffect : public Component {
  public:
    void Fields(FieldList& f) override;
    void OnStart() override;

  private:
    std::vector<Vec2> path;  // on the canvas
    float waits = 0, seconds = 15;
};
