// The goal is reached: a ribbon springs in under flying paper.
#pragma once
#include "platform/scene/Component.h"

class Cheer : public Component {
  public:
    void OnEnable() override;
};
