// Shows a random tip, but only about things that the player can already use.
#pragma once
#include "platform/scene/Component.h"

class ControlLoading : public Component {
  public:
    void OnEnable() override;
};
