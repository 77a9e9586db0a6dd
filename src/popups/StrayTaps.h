// What becomes of the taps of somebody who plays on while a screen opens by itself.
#pragma once
#include <functional>

#include "platform/base/Vec2.h"

class UIPopup;

// It takes no tap away: until its panel stands there, one beside it still means what lies below. If that opens another screen,
// this one waits under it; an offer goes: that was a no. Just opened; none is fine.
enum class TappedPast { Waits, Goes };
void LetTapsPass(UIPopup* unasked, TappedPast then = TappedPast::Waits);

// Nothing is pressed on it before it can have been read: a result is not closed, and no help bought or refused, by a tap too
// many. Who taps on and on is heard in the end.
struct Hearing {
    double soonest = 0.4, atMost = 1;  // real seconds after it has arrived
};
void HearTapsLater(UIPopup& unasked, Hearing hearing = {}, std::function<void()> begins = {});

// A button goes with its screen: the second of two quick taps on it does not press what lay below. It is caught around the
// first one, or anywhere.
void SwallowSecondTap(Vec2 around = {}, float within = 0.6f);
void HearSecondTap();
