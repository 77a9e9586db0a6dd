// Cuts off whatever its node's children draw beyond the node's size. What is cut off gets no taps.
#pragma once
#include "platform/scene/Component.h"

class Clip : public Component {
  public:
    void Draw(Painter& painter) override;
};
