/*
 * Shows a small text for one booster: its own description if the player has it, otherwise the
 * level that unlocks it. The index given to ShowInforBoost() picks both the table row and the node
 * in lstItem to stand beside, so both lists must keep the same order.
 */
#include "ui_fx/UIPopupInfo.h"

#include "platform/scene/FieldList.h"
#include "platform/store/KeyValueStore.h"
#include "platform/widgets/Text.h"
#include "state/GameSetting.h"
#include "ui_fx/Beats.h"

REGISTER_COMPONENT(UIPopupInfo);

namespace {
struct Booster {
    const char* term;
    const char* key = nullptr;               // stored once the player has it
    int GameSettingState::*level = nullptr;  // from which he gets it
    bool opensByLevel = false;               // also without the key, above that level
};
const Booster boosters[]{
    {"Shop6", "UnlockNofire", &GameSettingState::LevBossterNofire},
    {"Shop7", "UnlockTimer", &GameSettingState::LevBossterTimer},
    {"Shop8", "UnlockPrice", &GameSettingState::LevBossterPrice},
    {"Tus26", "TutorialBoostSpeed", &GameSettingState::UnlockBoostSpeed, true},
    {"Tus27", "TutorialBoostPatience", &GameSettingState::UnlockBoostPatience, true},
    {"Tus28", "TutorialBoostFastCook", &GameSettingState::UnlockBoostFastCook, true},
    {"Boost5"},
    {"Boost6"},
};

// A row without a key is open at once, so its null level is never read, here or in
// ShowInforBoost(). The level must be passed, not just reached: with a limit of 3, a stored 3
// stays closed and 4 opens.
bool IsOpen(const Booster& booster) {
    if (!booster.key || Store().HasKey(booster.key)) return true;
    return booster.opensByLevel &&
           Store().GetInt("Levels" + std::to_string(GameSetting.IDWorldMap)) > GameSetting.*booster.level;
}
}

// Stays invisible until ShowInforBoost() lets it grow.
void UIPopupInfo::OnEnable() { node().scale = {0, 0}; }

void UIPopupInfo::ShowInforBoost(int typeBoost) {
    auto index = static_cast<size_t>(typeBoost);
    // A negative typeBoost has become a huge index by now, so this one check rejects both ends.
    if (index >= std::size(boosters)) return;
    constexpr Vec2 Above{-5, 100};
    if (index < lstItem.size() && lstItem[index])
        node().SetPlaceOnCanvas(lstItem[index]->PlaceOnCanvas() + Above);
    const Booster& booster = boosters[index];
    if (IsOpen(booster)) txtContent->SayTerm(booster.term);
    else txtContent->SayTerm("Unlockatlevel1", {std::to_string(GameSetting.*booster.level) + "-1"});
    static constexpr Beat pops[]{{{0, 0}, 0.1f}, {{1, 1}, 0.3f}};
    Beats(node(), {1, 1}, {pops});
}

void UIPopupInfo::Fields(FieldList& f) {
    f("txtContent", txtContent);
    f("lstItem", lstItem);
    f.Action("ShowInforBoost", &UIPopupInfo::ShowInforBoost);
}
