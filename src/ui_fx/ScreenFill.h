// Enlarges a picture until it fills the screen, if the screen is taller than the usual 720 units. The sides of
// the picture then extend beyond the screen. Wide screens need no change, because pictures are drawn wide enough for
// them. With `isFrame`, for a frame around the screen, the picture is stretched to the size of the screen.
#pragma once
#include "platform/scene/Component.h"

class ScreenFill : public Component {
  public:
    void Fields(FieldList& f) override;
    void OnUpdate() override;

  private:
    bool isFrame = false;
    Vec2 appliedScale{1, 1};  // how much the picture is enlarged now
};
