// Pans and zooms the world below its node; the interface beside that node is not affected. It does so by
// moving and scaling the node, so taps hit what the player sees.
#pragma once
#include "platform/scene/Component.h"

class Camera : public Component {
  public:
    Vec2 target;     // the position in the world shown at the centre of the screen
    float zoom = 1;  // 2 shows everything twice as large
    Rect limits;     // the view stays within this part of the world; no limits if the size is 0

    void LookAt(Vec2 worldPosition, float newZoom);
    void Apply();              // after a change of the fields; also called in every step
    Rect VisibleArea() const;  // in world coordinates
    Vec2 ToWorld(Vec2 canvasPosition) const;

    void Fields(FieldList& f) override;
    void OnCreate() override { Apply(); }
    void OnUpdate() override { Apply(); }
};
