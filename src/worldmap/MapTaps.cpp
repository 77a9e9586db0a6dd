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
// While the banner of an achievement is open, a tap on the landscape doesn't count: it only closes the banner.
bool IsOnMap(Vec2 position) {
    const TouchTarget* hit = TheInput().TopmostTargetAt(position);
    return hit && !dynamic_cast<const Blocker*>(hit) && !hit->node().GetInParents<UIPopup>() &&
           !TutorialHC::Instance() && (hit->node().Get<Button>() || !TopPopup());
}

// True for the dark background of the topmost screen, but not for its panel. The banner of an achievement has
// no such background, so everything outside the banner counts. The warning about a login on another device is
// an exception: only its button closes it, because it leads away from the map.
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
    if (auto map = ManageLevel::Instance(); map && IsOnMap(pointer.position)) map->StopAutoOpening();
    // This must come second: once the screen has closed, the same tap would count as one on the map. Like
    // TutorialHC::Instance() above, isInTutorial tells whether a tutorial is running.
    if (IsOutsideTopmost(pointer.position) && !GameSetting.isInTutorial) CloseTopmost();
}
