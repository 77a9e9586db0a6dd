/*
 * Shows the keys of the current world against those needed for its next lock; a click leads to the
 * level of the next key.
 */
#include "worldmap/FindKey.h"

#include "platform/scene/FieldList.h"
#include "state/GameSetting.h"
#include "worldmap/WorldProgress.h"

REGISTER_COMPONENT(FindKey);

void FindKey::OnShow() {
    auto now = WorldProgress::Of(GameSetting.IDWorldMap);
    // With the lock at level 11, this asks for 10.
    ShowKeys(now.keys, now.lock - 1);
}

void FindKey::ClickFindKey() { GoTo(WorldProgress::Of(GameSetting.IDWorldMap).LevelOfNextKey()); }

void FindKey::Fields(FieldList& f) {
    KeysPopup::Fields(f);
    f.Action("ClickFindKey", &FindKey::ClickFindKey);
}
