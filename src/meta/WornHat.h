// The hat on a portrait of the chef. It always matches her current outfit.
#pragma once
#include "platform/scene/Component.h"

class WornHat : public Component {
  public:
    void OnEnable() override;

  private:
    void ShowCurrentHat();
};
