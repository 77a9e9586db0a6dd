// Moves and zooms the view of the island: one finger drags it, two fingers zoom and drag it, and the mouse wheel
// zooms. This component covers the whole screen, behind everything else. It also receives drags that begin on a
// piece of the island.
#pragma once
#include "platform/draw/Camera.h"
#include "platform/motion/Tween.h"
#include "platform/widgets/TouchTarget.h"

class PichZoom : public TouchTarget {
  public:
    static constexpr float MaxZoom = 1.6f, DefaultZoom = 1.143f, MinZoom = 0.5f;
    bool blockMove = false;  // ignores fingers and wheel, during a tutorial

    // Moves the view to a position on the island and zooms at the same time. A new call replaces the last one.
    // A touch on the island stops the movement unless blockMove is set.
    void MoveMapToElement(Vec2 position, float zoom, float seconds);
    // Whether the view is already where MoveMapToElement would move it.
    bool LooksAt(Vec2 position, float zoom) const;

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnUpdate() override;
    bool HitTest(Vec2) const override { return true; }
    void OnDown(const Pointer& pointer) override;
    bool OnDrag(const Pointer& pointer) override;
    bool OnWheel(Vec2 lines) override;

  private:
    float ClampZoom(float zoom) const;
    void ZoomBy(float factor, Vec2 centre);  // around `centre`, a position on the canvas

    Ref<Camera> camera;
    Tween cameraTween;
};
