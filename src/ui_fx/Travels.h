// Goes from one place to another again and again: cars, a scooter, a boy who runs back and forth.
#pragma once
#include "platform/scene/Component.h"

class Travels : public Component {
  public:
    Vec2 from, to;
    float seconds = 5;       // from there to there
    float waits = 0;         // before each way
    float waitsFirst = -1;   // before the first one, if not as long: so that cars follow each other
    bool comesBack = false;  // turned round; else it begins anew
    bool fades = false;      // on its way: notes, bubbles, steam

    void Fields(FieldList& f) override;
    void OnStart() override;

  private:
    Task Go();
};
