// A picture drawn for the usual screen grows with higher ones until it fills them; its sides go beyond them then, unless it is
// a frame around the screen, which is only stretched.
#pragma once
#include "platform/scene/Component.h"

class FillsScreen : public Component {
  public:
    void Fields(FieldList& f) override;
    void OnUpdate() override;

  private:
    bool isFrame = false;
    float grown = 1;
};
