// Hides the parts of its node's children that lie outside the node's bounds. Those parts can't be tapped either.
#pragma once
#include "platform/scene/Component.h"

class Clip : public Component {
  public:
    void Draw(Painter& painter) override;
};
