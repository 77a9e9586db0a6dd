// Handles the taps of a player who hasn't noticed yet that a popup is opening or has closed.
#pragma once
#include <functional>

#include "platform/base/Vec2.h"

class UIPopup;

// Until the popup has opened, taps outside its panel still reach what lies below. If such a tap opens another
// popup on top, `onOutsideTap` says whether the first popup stays open or closes. An offer should close, because
// the player has turned to something else. Call this right after opening the popup; does nothing for null.
enum class OutsideTap { KeepsOpen, Closes };
void PassTapsWhileOpening(UIPopup* popup, OutsideTap onOutsideTap = OutsideTap::KeepsOpen);

// Ignores taps on the panel until the player has had time to read it. Otherwise, a stray tap could close the
// result of a level, or accept or decline an offer. Taps count as soon as the popup has been open for
// `minSeconds` and the player has paused for a moment, or after `maxSeconds` in any case. Then `onEnabled` is
// called.
struct TapDelay {
    double minSeconds = 0.4, maxSeconds = 1;  // real seconds after the popup has opened
};
void DelayTaps(UIPopup& popup, TapDelay delay = {}, std::function<void()> onEnabled = {});

// Call this when a button closes its popup. The second of two quick taps would otherwise press whatever lies
// below. Taps are blocked in an area of this size around the first tap, or everywhere if the size is 0.
// `seconds` count from the first tap.
void SwallowSecondTap(Vec2 areaSize = {}, float seconds = 0.6f);
void AllowSecondTap();  // stops blocking at once
