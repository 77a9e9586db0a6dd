// Handles the taps of a player who plays on while a screen opens by itself.
#pragma once
#include <functional>

#include "platform/base/Vec2.h"

class UIPopup;

// Until its panel has arrived, taps beside the screen still reach what lies below. If such a tap opens another screen, this one
// waits below it; an offer closes instead, because that was a no. Call this right after opening; null is allowed.
enum class OutsideTap { KeepsOpen, Closes };
void PassTapsWhileOpening(UIPopup* popup, OutsideTap onOutsideTap = OutsideTap::KeepsOpen);

// Ignores taps on the panel until the player can have read it, so that a stray tap doesn't close a result or buy or refuse
// help. Even if he never stops tapping, his taps count after `maxSeconds`.
struct TapDelay {
    double minSeconds = 0.4, maxSeconds = 1;  // real seconds after the panel has arrived
};
void DelayTaps(UIPopup& popup, TapDelay delay = {}, std::function<void()> onHeard = {});

// Call this when a button closes its screen. It catches the second of two quick taps, which would otherwise press what lay
// below: in an area `around` the first tap, or anywhere if that has no size.
void SwallowSecondTap(Vec2 around = {}, float within = 0.6f);
void AllowSecondTap();
