// Flaps across the scene along a path, after a delay if it has one, and is then removed.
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
