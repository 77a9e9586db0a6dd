// Makes lanterns, tails, boats and flames swing, drift or pulsate, all the time or after a trigger.
#pragma once
#include "restaurants/TriggeredMotion.h"

class SwayMotion : public TriggeredMotion {
  public:
    float turn = 0;      // degrees to either side
    Vec2 pivot;          // the point that it turns about, relative to its position
    Vec2 drift;          // canvas units to either side
    Vec2 stretch{1, 1};  // largest scale
    float dimming = 0;   // the fraction of its opacity that it loses
    float seconds = 3;   // of one swing, there and back

    void Fields(FieldList& f) override;
    void OnStart() override;
    void OnUpdate() override;

  private:
    Vec2 restPosition, restScale;
    float time = 0;
    float strength = 1;  // grows after a trigger, fades afterwards
};
