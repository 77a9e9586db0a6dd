// Swings, drifts or breathes, each at its own time: lanterns, tails, boats, flames. For ever, or only when it is stirred.
#pragma once
#include "restaurants/Stirred.h"

class Sways : public Stirred {
  public:
    float turn = 0;      // degrees to either side
    Vec2 about;          // the point that stays, from its own place
    Vec2 drift;          // canvas units to either side
    Vec2 stretch{1, 1};  // at its largest
    float dims = 0;      // part of its light that goes
    float seconds = 3;   // there and back

    void Fields(FieldList& f) override;
    void OnStart() override;
    void OnUpdate() override;

  private:
    Vec2 place, size;
    float time = 0;
    float strength = 1;
};
