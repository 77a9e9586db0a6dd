// Makes lanterns, tails, boats and flames swing, drift or breathe, each in its own rhythm: all the time, or only
// when something sets them off.
#pragma once
#include "restaurants/TriggeredMotion.h"

class Sways : public TriggeredMotion {
  public:
    float turn = 0;      // degrees to either side
    Vec2 about;          // the point it turns about, relative to its position
    Vec2 drift;          // canvas units to either side
    Vec2 stretch{1, 1};  // scale at its largest
    float dims = 0;      // fraction of its opacity that it loses
    float seconds = 3;   // for one swing there and back

    void Fields(FieldList& f) override;
    void OnStart() override;
    void OnUpdate() override;

  private:
    Vec2 position, size;
    float time = 0;
    float strength = 1;
};
