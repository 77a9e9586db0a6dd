// Something else to buy stands under the finger now. Who taps on and on buys nothing that he has not looked at: it sells once
// no tap has come for a moment.
#pragma once
#include "platform/scene/Stage.h"

class PauseInTaps {
  public:
    void Await() { over = TheStage().realTime + 0.7; }
    void Forget() { over = 0; }
    bool IsOver() {  // asked by each tap
        if (TheStage().realTime >= over) return true;
        return Await(), false;
    }

  private:
    double over = 0;
};
