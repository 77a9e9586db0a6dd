// A picture of the chef's hat on one of her portraits: always the one of the outfit she wears.
#pragma once
#include "platform/scene/Component.h"

class WornHat : public Component {
  public:
    void OnEnable() override;

  private:
    void PutOn();
};
