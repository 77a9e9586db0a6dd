// Deals with the taps of a player who hasn't noticed yet that a screen is opening or has closed.
#pragma once
#include <functional>

#include "platform/base/Vec2.h"

class UIPopup;

// Until the popup has opened, taps outside its panel still reach what lies below. If such a tap opens another
// screen, this popup waits below it or, for an offer, closes, because the player has turned to something else.
// Call this right after opening; null is allowed.
enum class OutsideTap { KeepsOpen, Closes };
void PassTapsWhileOpening(UIPopup* popup, OutsideTap onOutsideTap = OutsideTap::KeepsOpen);

// Ignores taps on the panel until the player can have read it, so that a stray tap doesn't close a result, or
// buy or decline help. Even if the player never stops tapping, taps count after `maxSeconds`.
struct TapDelay {
    double minSeconds = 0.4, maxSeconds = 1;  // real seconds after the popup has opened
};
void DelayTaps(UIPopup& popup, TapDelay delay = {}, std::function<void()> onEnabled = {});

// Call this when a button closes its screen. It catches the second of two quick taps, which would otherwise
// press whatever lay below: in an area of this size around the first tap, or anywhere if the size is 0.
void SwallowSecondTap(Vec2 areaSize = {}, float seconds = 0.6f);
void AllowSecondTap();
