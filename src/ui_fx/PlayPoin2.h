// Dots that come up one after the other and vanish together, as long as something is awaited: its children. No scene uses it
// now.
#pragma once
#include "platform/scene/Component.h"

class PlayPoin2 : public Component {
  public:
    void OnEnable() override;

  private:
    Task Wait();
};
