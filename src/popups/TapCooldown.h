// Ignores taps on a button that has just appeared or begun to sell something else, such as the next upgrade. The
// button works again after a short break without taps, so that a player who keeps tapping doesn't press a button
// they haven't looked at.
#pragma once
#include "platform/scene/Stage.h"

class TapCooldown {
  public:
    // Call this when the button appears or begins to sell something else.
    void Restart() { endTime = TheStage().realTime + BreakSeconds; }
    void Cancel() { endTime = 0; }  // the button works again at once
    bool AcceptTap() {              // false for a tap that comes too early; such a tap restarts the cooldown
        if (TheStage().realTime >= endTime) return true;
        Restart();
        return false;
    }

  private:
    static constexpr double BreakSeconds = 0.7;
    double endTime = 0;
};
