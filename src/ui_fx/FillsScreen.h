// A picture drawn for the usual screen grows with higher ones until it fills them; its sides go beyond them then.
#pragma once
#include "platform/scene/Component.h"

class FillsScreen : public Component {
  public:
    void OnUpdate() override;

  private:
    float grown = 1;
};
