// A ribbon that springs in under a burst of confetti when a level is won.
#pragma once
#include "platform/scene/Component.h"

class LevelWonBanner : public Component {
  public:
    void OnEnable() override;
};
