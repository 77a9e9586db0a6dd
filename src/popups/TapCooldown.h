// Ignores taps on a button that has just appeared or begun to sell something else, such as the next upgrade. The
// button works as soon as the player has had time to see it and has made a short break without taps. So a player who
// keeps tapping doesn't press a button they haven't looked at.
#pragma once
#include <algorithm>

#include "platform/scene/Stage.h"
#include "platform/widgets/Input.h"

class TapCooldown {
  public:
    // Call this when the button appears or begins to sell something else. `seeingSeconds` is the time that the player
    // needs to notice this.
    void Restart(double seeingSeconds = 0.2) {
        endTime = std::max(TheStage().realTime + seeingSeconds, TheInput().lastDownTime + BreakSeconds);
    }
    void Cancel() { endTime = 0; }  // the button works again at once
    // False for a tap that comes too early; such a tap restarts the cooldown. What counts is when the finger went
    // down: a player who keeps tapping may lift it much later.
    bool AcceptTap() {
        if (TheInput().lastDownTime >= endTime) return true;
        Restart();
        return false;
    }

  private:
    static constexpr double BreakSeconds = 0.7;
    double endTime = 0;
};
