// Shows one tip of the kitchen, picked by chance: only what the player can use already is talked about.
#pragma once
#include "platform/scene/Component.h"

class ControlLoading : public Component {
  public:
    void OnEnable() override;
};
