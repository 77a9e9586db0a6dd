// Handles the taps of a player who hasn't noticed yet that a popup is opening or has closed.
#pragma once
#include <functional>
#include <string_view>
#include <vector>

#include "platform/base/Vec2.h"

class UIPopup;

// Whether a popup stays open or closes when a tap outside its panel opens another one on top. An offer should close,
// because the player has turned to something else.
enum class OutsideTap { KeepsOpen, Closes };
// During the popup's opening animation, taps outside its panel still reach what lies below. Calls `onSeen` after the
// animation, or earlier if the player uses or closes the popup, but never if such a tap has led to another screen or
// scene. Call this right after OpenPopup(). Does nothing for null.
void PassTapsWhileOpening(UIPopup* popup, OutsideTap onOutsideTap = OutsideTap::KeepsOpen,
                          std::function<void()> onSeen = {});

// Taps are ignored until the popup has been open for `minSeconds` and the player has stopped tapping for a moment,
// but never for longer than `maxSeconds`.
struct TapDelay {
    double minSeconds = 0.4, maxSeconds = 1;       // real seconds after the popup has opened
    std::vector<std::string_view> parts{"popup"};  // the nodes that ignore taps; "popup" is the whole panel
};
// Ignores taps until the player has had time to notice the popup, then calls `onEnabled`. Otherwise, a stray tap
// could close the result of a level, or accept or decline an offer.
void DelayTaps(UIPopup& popup, TapDelay delay = {}, std::function<void()> onEnabled = {});

// Call this when a button closes a popup; OpenPopup() calls it, too. The second of two quick taps would otherwise
// press whatever has appeared there. Blocks taps for `seconds` after the first tap, in an area of this size around
// it, or everywhere if the size is 0.
void SwallowSecondTap(Vec2 areaSize = {}, float seconds = 0.6f);
void AllowSecondTap();  // ends the blocking early
