#include "worldmap/screens/FindKey.h"

#include "platform/scene/FieldList.h"
#include "popups/Parts.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"
#include "worldmap/ManageLevel.h"
#include "worldmap/WorldProgress.h"

REGISTER_COMPONENT(FindKey);

void FindKey::OnShow() {
    auto now = WorldProgress::Of(GameSetting.IDWorldMap);
    ShowKeys(now.keys, now.lock - 1);
    const bool isGate = now.lock > now.levels;
    ShowPart(*this, "levels", !isGate);
    ShowPart(*this, "gate", isGate);
    if (isGate) SayTerm(*this, "title", FindWorld(now.world + 1) ? "Unlock New World" : "EarnKey");
}

void FindKey::ClickFindKey() {
    ManageLevel::GoOnAt(WorldProgress::Of(GameSetting.IDWorldMap).LevelOfNextKey(), *this);
}

void FindKey::Fields(FieldList& f) {
    KeysPopup::Fields(f);
    f.Action("ClickFindKey", &FindKey::ClickFindKey);
}
