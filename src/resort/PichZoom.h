// How fingers look around on the island: one pulls it, two zoom around their middle and pull it along, the wheel zooms. Lies
// under everything else, so it hears what nothing above it takes.
#pragma once
#include "platform/draw/Camera.h"
#include "platform/motion/Tween.h"
#include "platform/widgets/Touch.h"

class PichZoom : public Touch {
  public:
    static constexpr float Near = 1.6f, Usual = 1.143f, Far = 0.5f;
    bool blockMove = false;  // a lesson shows something: fingers and wheel do nothing

    // Place and zoom together. The newest wish wins, and a finger ends it.
    void MoveMapToElement(Vec2 place, float zoom, float seconds);
    bool LooksAt(Vec2 place, float zoom) const;  // as near to its middle as the shore allows
    Vec2 OnCanvas(Vec2 place) const;

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnUpdate() override;
    bool Hit(Vec2) const override { return true; }
    void OnDown(const Pointer& pointer) override;
    bool OnDrag(const Pointer& pointer) override;
    bool OnWheel(float lines) override;

  private:
    float Within(float zoom) const;
    Vec2 Within(Vec2 place, float zoom) const;
    void Zoom(float times, Vec2 around);  // a place on the canvas, which stays where it is

    Ref<Camera> camera;
    Tween moving;
};
