// Shows sparkles wherever the player touches the screen, even while the level is paused. Survives scene changes.
#pragma once
#include <string>

#include "state/Singleton.h"

class VVClickEffect : public Singleton<VVClickEffect> {
  public:
    void Fields(FieldList& f) override;
    void OnCreate() override;

  private:
    std::string effect = "tap";  // a particle effect in content/art/motion/effects.json
};
