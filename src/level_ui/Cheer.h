// A ribbon that springs in under confetti when the goal is reached.
#pragma once
#include "platform/scene/Component.h"

class Cheer : public Component {
  public:
    void OnEnable() override;
};
