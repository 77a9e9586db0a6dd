// People who walk past in the street and never come in. They follow a fixed timetable again and again.
#pragma once
#include "platform/scene/Component.h"

class PassersBy : public Component {
  public:
    void OnStart() override;

  private:
    Task StartTimetable();
    Task WalkAfterDelay(int walkIndex);  // the index of a walk in the timetable

    int walkCount = 0;  // walks so far; selects the next figure
};
