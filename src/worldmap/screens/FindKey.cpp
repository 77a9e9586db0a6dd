#include "worldmap/screens/FindKey.h"

#include "platform/scene/FieldList.h"
#include "popups/Parts.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"
#include "worldmap/ManageLevel.h"
#include "worldmap/WorldProgress.h"

REGISTER_COMPONENT(FindKey);

void FindKey::OnShow() {
    auto progress = WorldProgress::Of(GameSetting.IDWorldMap);
    const int neededKeys = progress.nextGate - 1;  // one for each level before the gate
    ShowKeys(progress.keyCount, neededKeys);
    const bool isEndOfWorld = progress.nextGate > progress.levelCount;  // the gate is behind the last level
    ShowPart(*this, "levels", !isEndOfWorld);
    ShowPart(*this, "gate", isEndOfWorld);  // the larger gate at the end of the world
    if (isEndOfWorld)
        SetTextKey(*this, "title", FindWorld(progress.world + 1) ? "Unlock New World" : "EarnKey");
}

void FindKey::ClickFindKey() {
    ManageLevel::CloseAndOpenLevel(WorldProgress::Of(GameSetting.IDWorldMap).LevelOfNextKey(), *this);
}

void FindKey::Fields(FieldList& f) {
    KeysPopup::Fields(f);
    f.Action("ClickFindKey", &FindKey::ClickFindKey);
}
