// Makes its node fly across the scene like a butterfly, once, and then removes it.
#pragma once
#include <vector>

#include "platform/scene/Component.h"

class ButterflyEffect : public Component {
  public:
    void Fields(FieldList& f) override;
    void OnStart() override;

  private:
    std::vector<Vec2> path;  // on the canvas
    float delaySeconds = 0, flightSeconds = 15;
};
