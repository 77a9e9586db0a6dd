// Enlarges a picture drawn for the usual screen until it fills taller ones. Its sides then extend beyond the screen, unless it
// is a frame around the screen, which is only stretched.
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
