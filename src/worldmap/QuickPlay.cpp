#include "worldmap/QuickPlay.h"

#include "app/AudioManage.h"
#include "platform/scene/FieldList.h"
#include "platform/widgets/Text.h"
#include "state/LevelProgress.h"
#include "worldmap/LevelAwards.h"
#include "worldmap/ManageLevel.h"

REGISTER_COMPONENT(QuickPlay);

void QuickPlay::Show(const WorldProgress& now) {
    level = now.LevelOfQuickPlay();
    node().SetActive(level > 0);
    if (level == 0) return;
    int star = std::min(now.Stars(level) + 1, 3);
    txtLevel->Say(std::to_string(level) + " - " + std::to_string(star));
    LevelAwards awards = LevelAwards::Of(now.world, level);
    bool key = awards.keyStar == star && !now.keysTaken.contains(level);
    icKey->SetActive(key);
    icCard->SetActive(!key && awards.cardStar == star && !LevelProgress::HasCard(now.world, level));
}

void QuickPlay::ClickFindKey() {
    AudioManage::PlayButtonNormalClick();
    if (auto path = ManageLevel::Instance()) path->OpenLevelScreen(level);
}

void QuickPlay::Fields(FieldList& f) {
    f("txtLevel", txtLevel);
    f("icKey", icKey);
    f("icCard", icCard);
    f.Action("ClickFindKey", &QuickPlay::ClickFindKey);
}
