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
// On the land, a level or a button of the map; not on what lies over it or leads him. Beside a banner the land only closes
// that.
bool IsOnMap(Vec2 place) {
    const Touch* hit = TheInput().TopmostAt(place);
    return hit && !dynamic_cast<const Blocker*>(hit) && !hit->node().GetInParents<UIPopup>() &&
           !TutorialHC::Instance() && (hit->node().Get<Button>() || !TopPopup());
}

// On its veil, but not through its panel. A banner has none: everything else lies beside it. News of another device leads
// away from here: that takes a tap on its button.
bool IsBesideTopmost(Vec2 place) {
    UIPopup* top = TopPopup();
    Touch* hit = TheInput().TopmostAt(place);
    if (!top || !hit || dynamic_cast<WarningSynData*>(top)) return false;
    const Node *panel = top->node().Find("popup"), *veil = top->node().Find("veil");
    if (dynamic_cast<achievementNotice*>(top)) return hit->node().GetInParents<UIPopup>() != top;
    return panel && &hit->node() == veil && !panel->Bounds().Contains(panel->ToCanvas().Inverse() * place);
}
}  // namespace

void HearMapTap(const Pointer& finger) {
    if (!UIMapHandle::Instance()) return;
    if (auto path = ManageLevel::Instance(); path && IsOnMap(finger.place)) path->GoOwnWay();
    // Only then: without what lay open the same tap would be one on the map.
    if (IsBesideTopmost(finger.place) && !GameSetting.isInLesson) CloseTopmost();
}
