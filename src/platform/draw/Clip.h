// Clips the children of its node to the node's bounds. Clipped areas get no taps.
#pragma once
#include "platform/scene/Component.h"

class Clip : public Component {
  public:
    void Draw(Painter& painter) override;
};
