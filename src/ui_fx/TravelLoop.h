// Moves its node from one position to another, again and again: cars, a scooter, a boy who runs back and forth.
#pragma once
#include "platform/scene/Component.h"

class TravelLoop : public Component {
  public:
    Vec2 from, to;           // relative to the parent node
    float seconds = 5;       // duration of a trip
    float delay = 0;         // seconds before each trip
    float firstDelay = -1;   // before the first trip, so that cars follow each other; -1: the same as `delay`
    bool comesBack = false;  // otherwise every trip begins at `from`
    bool turnsRound = true;  // before it comes back; trams don't
    bool fades = false;      // fades in and out on the way, like music notes

    void Fields(FieldList& f) override;
    void OnStart() override;

  private:
    Task Travel();
};
