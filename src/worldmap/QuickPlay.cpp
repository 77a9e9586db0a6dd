#include "worldmap/QuickPlay.h"

#include "platform/scene/FieldList.h"
#include "platform/widgets/Text.h"
#include "worldmap/LevelAwards.h"
#include "worldmap/ManageLevel.h"

REGISTER_COMPONENT(QuickPlay);

void QuickPlay::Show(const WorldProgress& now) {
    level = now.LevelOfQuickPlay();
    node().SetActive(level > 0);
    if (level == 0) return;
    int star = std::min(now.Stars(level) + 1, 3);
    txtLevel->Say(std::to_string(level) + " - " + std::to_string(star));
    icKey->SetActive(!now.keysTaken.contains(level) && LevelAwards::Of(now.world, level).keyStar == star);
}

void QuickPlay::ClickFindKey() {
    if (auto path = ManageLevel::Instance()) path->OpenLevelScreen(level);
}

void QuickPlay::Fields(FieldList& f) {
    f("txtLevel", txtLevel);
    f("icKey", icKey);
    f.Action("ClickFindKey", &QuickPlay::ClickFindKey);
}
