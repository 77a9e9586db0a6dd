// Makes lanterns, tails, boats and flames swing, drift or pulsate, all the time or after a trigger.
#pragma once
#include "restaurants/TriggeredMotion.h"

class SwayMotion : public TriggeredMotion {
  public:
    float turn = 0;      // degrees to either side
    Vec2 pivot;          // the point about which it turns and stretches, relative to its position
    Vec2 drift;          // canvas units to either side
    Vec2 stretch{1, 1};  // scale at one end of the swing, relative to the scale at rest
    float dimming = 0;   // largest loss of opacity: 1 fades it out completely
    float seconds = 3;   // duration of one swing, there and back

    void Fields(FieldList& f) override;
    void OnStart() override;
    void OnUpdate() override;

  private:
    Vec2 restPosition, restScale;
    float time = 0;      // seconds; starts at a random point of the swing
    float strength = 1;  // of the movement: 0 none, 1 full; grows while triggered, then fades
};
