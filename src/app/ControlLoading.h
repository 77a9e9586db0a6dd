// The text with a random tip on the loading screen. Tips are only about features that the player has unlocked.
#pragma once
#include "platform/scene/Component.h"

class ControlLoading : public Component {
  public:
    void OnEnable() override;
};
