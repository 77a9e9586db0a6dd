// Protects a buy button whose product has just changed under the player's finger. It works again once no tap has come for a
// moment, so that a player who keeps tapping doesn't buy something he hasn't looked at.
#pragma once
#include "platform/scene/Stage.h"

class TapCooldown {
  public:
    void Restart() { over = TheStage().realTime + 0.7; }
    void Cancel() { over = 0; }
    bool IsOver() {  // call this on every tap: an early tap restarts the pause
        if (TheStage().realTime >= over) return true;
        return Restart(), false;
    }

  private:
    double over = 0;
};
