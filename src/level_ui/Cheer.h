// A ribbon that springs in under a burst of confetti when the goal is reached.
#pragma once
#include "platform/scene/Component.h"

class Cheer : public Component {
  public:
    void OnEnable() override;
};
