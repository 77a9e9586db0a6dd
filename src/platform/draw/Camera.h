// Pans and zooms the world below its node; the interface beside it is not affected. It moves and scales its
// own node, so taps hit what the player sees.
#pragma once
#include "platform/scene/Component.h"

class Camera : public Component {
  public:
    Vec2 target;     // shown in the middle of the screen
    float zoom = 1;  // 2 shows everything twice as large
    Rect limits;     // the view stays inside; no limits while the size is 0

    void LookAt(Vec2 position, float newZoom);
    void Apply();       // also called in every step
    Rect View() const;  // the visible part of the world
    Vec2 InWorld(Vec2 canvasPosition) const;

    void Fields(FieldList& f) override;
    void OnCreate() override { Apply(); }
    void OnUpdate() override { Apply(); }
};
