// Pans and zooms everything below its node, the "world" (a map, for example), by moving and scaling that node.
// Taps therefore hit what the player sees. Nodes outside the world, such as the interface, are not affected.
#pragma once
#include "platform/scene/Component.h"

class Camera : public Component {
  public:
    Vec2 target;     // the position in the world shown at the centre of the screen
    float zoom = 1;  // 2 shows everything twice as large
    Rect limits;     // the view stays within this part of the world; no limits if the size is 0

    void LookAt(Vec2 worldPosition, float newZoom);
    void Apply();              // updates the node now; otherwise, the next step does it
    Rect VisibleArea() const;  // in world coordinates
    Vec2 ToWorld(Vec2 canvasPosition) const;

    void Fields(FieldList& f) override;
    void OnCreate() override { Apply(); }
    void OnUpdate() override { Apply(); }
};
