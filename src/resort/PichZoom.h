// Lets the player move and zoom the island: one finger drags it, two zoom around their midpoint and drag it along, the wheel
// zooms. Lies below everything else, so it gets every touch that nothing above it takes.
#pragma once
#include "platform/draw/Camera.h"
#include "platform/motion/Tween.h"
#include "platform/widgets/TouchTarget.h"

class PichZoom : public TouchTarget {
  public:
    static constexpr float Near = 1.6f, Usual = 1.143f, Far = 0.5f;
    bool blockMove = false;  // during a tutorial: ignores fingers and wheel

    // Moves and zooms together. A new call replaces the last one, and a touch ends it.
    void MoveMapToElement(Vec2 position, float zoom, float seconds);
    bool LooksAt(Vec2 position,
                 float zoom) const;  // is the place as close to the centre of the view as the shore allows?
    Vec2 OnCanvas(Vec2 position) const;

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnUpdate() override;
    bool Hit(Vec2) const override { return true; }
    void OnDown(const Pointer& pointer) override;
    bool OnDrag(const Pointer& pointer) override;
    bool OnWheel(float lines) override;

  private:
    float Within(float zoom) const;
    Vec2 Within(Vec2 position, float zoom) const;
    void Zoom(float times, Vec2 around);  // `around` is the point on the canvas that doesn't move

    Ref<Camera> camera;
    Tween moving;
};
