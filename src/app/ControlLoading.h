// The text with a random tip on the loading screen. Tips about features appear once the player has unlocked them.
#pragma once
#include "platform/scene/Component.h"

class ControlLoading : public Component {
  public:
    void OnEnable() override;
};
