// Shows a random tip on the loading screen, but only about features that the player has already unlocked.
#pragma once
#include "platform/scene/Component.h"

class ControlLoading : public Component {
  public:
    void OnEnable() override;
};
