#include "worldmap/QuickPlay.h"

#include <algorithm>
#include <string>

#include "app/AudioManage.h"
#include "platform/scene/FieldList.h"
#include "platform/widgets/Text.h"
#include "state/LevelProgress.h"
#include "worldmap/LevelAwards.h"
#include "worldmap/ManageLevel.h"

REGISTER_COMPONENT(QuickPlay);

void QuickPlay::Show(const WorldProgress& progress) {
    level = progress.QuickPlayLevel();
    node().SetActive(level > 0);
    if (level == 0) return;
    int star = std::min(progress.Stars(level) + 1, 3);  // the one to win next
    // "12 - 2": level 12, star 2
    txtLevel->SetText(std::to_string(level) + " - " + std::to_string(star));
    // The star may bring a key for the gates on the map, or a card that pays for jobs in the resort. If it brings
    // both, the card is shown, because it is rarer.
    LevelAwards awards = LevelAwards::Of(progress.world, level);
    bool bringsCard = awards.cardStar == star && !LevelProgress::HasLevelCard(progress.world, level);
    icCard->SetActive(bringsCard);
    icKey->SetActive(!bringsCard && awards.keyStar == star && !progress.levelsWithWonKey.contains(level));
}

void QuickPlay::ClickFindKey() {
    AudioManage::PlayButtonNormalClick();
    if (auto map = ManageLevel::Instance()) map->OpenLevelScreen(level);
}

void QuickPlay::Fields(FieldList& f) {
    f("txtLevel", txtLevel);
    f("icKey", icKey);
    f("icCard", icCard);
    f.Action("ClickFindKey", &QuickPlay::ClickFindKey);
}
