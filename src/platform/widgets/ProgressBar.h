// Uncovers its filling from 0 to 1: a filled Image shows a part of itself, anything else grows in width.
#pragma once
#include "platform/scene/Component.h"

class ProgressBar : public Component {
  public:
    Ref<Node> filling;  // its child "filling" unless named
    Ref<Node> tip;  // travels along the end of the filling: a donut, a spark; its child "tip" unless named

    void Set(float part);  // clamped to 0..1
    float Value() const { return value; }

    void Fields(FieldList& f) override;
    void OnCreate() override;

  private:
    float value = 0;
    float fullWidth = 0;
    float left = 0;  // edge of the full filling, in its parent
};
