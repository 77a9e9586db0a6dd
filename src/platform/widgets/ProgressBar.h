// Shows a value from 0 to 1. The part that grows with the value is the fill. If it is an Image with a
// fill direction, the value is the visible fraction of the picture. Otherwise the value changes the fill's width.
#pragma once
#include "platform/scene/Component.h"

class ProgressBar : public Component {
  public:
    Ref<Node> fill;  // default: the child "filling"
    Ref<Node> tip;   // marks the end of the fill, for example with a spark; default: the child "tip"

    void SetValue(float fraction);  // clamped to 0..1
    float Value() const { return value; }

    void Fields(FieldList& f) override;
    void OnCreate() override;

  private:
    float value = 0;
    float fullWidth = 0;  // of the fill when the value is 1
    float left = 0;       // left edge of the full fill, relative to its parent
};
