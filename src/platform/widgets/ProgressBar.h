// Shows a value from 0 to 1. If the filling is an Image with a fill direction, it is revealed; anything else
// grows in width.
#pragma once
#include "platform/scene/Component.h"

class ProgressBar : public Component {
  public:
    Ref<Node> filling;  // default: the child "filling"
    Ref<Node> tip;      // follows the end of the filling: a donut, a spark; default: the child "tip"

    void Set(float fraction);  // clamped to 0..1
    float Value() const { return value; }

    void Fields(FieldList& f) override;
    void OnCreate() override;

  private:
    float value = 0;
    float fullWidth = 0;
    float left = 0;  // left edge of the full filling, relative to its parent
};
