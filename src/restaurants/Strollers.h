// People who pass the shop on the street and never come in: a fixed timetable that begins again with its last one.
#pragma once
#include "platform/scene/Component.h"

class Strollers : public Component {
  public:
    void OnStart() override;

  private:
    Task Cycle();
    Task SetOff(int number);
    int passed = 0;
};
