#include "worldmap/MapTaps.h"

#include "meta/AchievementNotice.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Input.h"
#include "popups/CloseTopmost.h"
#include "popups/UIPopup.h"
#include "social/WarningSynData.h"
#include "state/GameSetting.h"
#include "tutorials/TutorialHC.h"
#include "worldmap/ManageLevel.h"
#include "worldmap/UIMapHandle.h"

namespace {
// True for the landscape, a level or a button of the map, unless something covers it or a tutorial is running.
bool IsOnMap(Vec2 position) {
    const TouchTarget* hit = TheInput().TopmostTargetAt(position);
    if (!hit || dynamic_cast<const Blocker*>(hit) || hit->node().GetInParents<UIPopup>()) return false;
    // The banner of an achievement is a popup, too, but doesn't cover the map. While it is open, a tap on the
    // landscape only closes it.
    const bool closesBanner = TopPopup() && !hit->node().Get<Button>();
    return !closesBanner && !TutorialHC::Instance();
}

// True for the dark background of the topmost popup, but not for its panel. The banner of an achievement has no dark
// background, so everything outside the banner counts. A tap beside the warning about a login on another device
// doesn't count: only the warning's button closes it, because this button also leaves the map.
bool IsOutsideTopmost(Vec2 position) {
    UIPopup* top = TopPopup();
    TouchTarget* hit = TheInput().TopmostTargetAt(position);
    if (!top || !hit || dynamic_cast<WarningSynData*>(top)) return false;
    const Node *panel = top->node().Find("popup"), *background = top->node().Find("veil");
    if (dynamic_cast<achievementNotice*>(top)) return hit->node().GetInParents<UIPopup>() != top;
    return panel && &hit->node() == background &&
           !panel->Bounds().Contains(panel->ToCanvas().Inverse() * position);
}
}  // namespace

void HandleMapTap(const Pointer& pointer) {
    if (!UIMapHandle::Instance()) return;
    // After a tap on the map, levels and offers no longer open automatically.
    if (auto map = ManageLevel::Instance(); map && IsOnMap(pointer.position)) map->StopAutoOpening();
    // This must come second: once the popup has closed, the same tap would count as one on the map.
    if (IsOutsideTopmost(pointer.position) && !GameSetting.isInTutorial) CloseTopmost();
}
