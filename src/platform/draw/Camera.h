// Looks at the world below its node: from a place of that world, near or far. The interface beside it keeps its size.
// It does so by moving and scaling its own node, so taps find what they see.
#pragma once
#include "platform/scene/Component.h"

class Camera : public Component {
  public:
    Vec2 looksAt;    // what is in the middle of the screen
    float zoom = 1;  // 2 shows everything twice as large
    Rect limits;     // the view never leaves it; no limits while it has no size

    void LookAt(Vec2 place, float newZoom);  // both at once
    void Apply();                            // also done in each step
    Rect View() const;                       // what of the world is visible
    Vec2 InWorld(Vec2 placeOnCanvas) const;

    void Fields(FieldList& f) override;
    void OnCreate() override { Apply(); }
    void OnUpdate() override { Apply(); }
};
