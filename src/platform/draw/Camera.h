// Pans and zooms everything below its node, such as a landscape, by moving and scaling that node. Taps therefore hit
// what the player sees. Other nodes, such as the interface, are not affected. World coordinates are those inside the
// node.
#pragma once
#include "platform/scene/Component.h"

class Camera : public Component {
  public:
    Vec2 target;     // the position shown at the centre of the screen, in world coordinates
    float zoom = 1;  // 2 shows everything twice as large
    Rect limits;     // the view stays within this area of the world; no limits if its size is 0

    void LookAt(Vec2 worldPosition, float newZoom);  // at once, without an animation
    Vec2 Clamp(Vec2 worldPosition, float newZoom) const;  // the nearest position at which the view is within `limits`
    void Apply();              // applies changed fields now; otherwise, the next step does it
    Rect VisibleArea() const;  // in world coordinates
    Vec2 ToWorld(Vec2 canvasPosition) const;

    void Fields(FieldList& f) override;
    void OnCreate() override { Apply(); }
    void OnUpdate() override { Apply(); }
};
