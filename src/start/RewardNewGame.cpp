#include "start/RewardNewGame.h"

#include <algorithm>
#include <array>
#include <string>

#include "app/AudioManage.h"
#include "app/Boosters.h"
#include "app/PendingRewards.h"
#include "platform/device/Device.h"
#include "platform/scene/FieldList.h"
#include "platform/storage/KeyValueStore.h"
#include "popups/Parts.h"
#include "start/DataController.h"
#include "start/Housekeeping.h"
#include "state/GameConstan.h"
#include "state/GameData.h"
#include "state/GameSetting.h"
#include "state/StoredKeys.h"
#include "state/UserDataSyncTask.h"
#include "state/UserDataUtils.h"

REGISTER_COMPONENT(RewardNewGame);

namespace {
constexpr const char* ResetDoneKey = "Update210";  // stored after the saved game has been reset

// True for settings, logins, purchases, outfits and their bonuses, and one-time gifts.
bool IsKept(const std::string& key) {
    constexpr std::string_view prefixes[]{"Buy",          "BUY_",           "IS_BOUGHT_",  "USE_CHARACTER_",
                                          "TYPE_USE",     "DELTA_",         "VipUser",     "TypeUser",
                                          "SYNC_",        "USERNAME_",      "Rate",        "isLikeFB",
                                          "isSubscriber", "GivenPurchases", "BoughtPrizes"};
    return UserDataSyncTaskState::SurvivesRestore(key) ||
           std::ranges::any_of(prefixes, [&](auto prefix) { return key.starts_with(prefix); });
}

// Synced keys must also be deleted on the game server, which UserDataUtils sees to.
void RemoveKey(const std::string& key) {
    if (UserDataUtils::LIST_KEY_IN_GAME().contains(key)) UserDataUtils::DeleteKey(key);
    else Storage().DeleteKey(key);
}

// Deletes the progress, because the levels of the first edition no longer exist. The keys of the wallet and the
// boosters are deleted, too, so this function reads them first and restores them at the end.
void ResetSavedGame() {
    Reward wallet{.coins = GameConstan.GetCoin(),
                  .gems = GameConstan.GetGem() + RewardNewGame::CheckGemReward(),
                  .reason = "THANK_UPDATE"};
    std::array<int, BoosterKindCount> boosters{};
    for (int number = 1; int& count : boosters) count = GameData.BoosterCount(number++);
    for (const std::string& key : Storage().Keys())
        if (!IsKept(key)) RemoveKey(key);
    PendingRewards().Add(wallet);  // the temporary PendingRewards grants it in its destructor
    for (int number = 1; int count : boosters) GameData.BoosterCount(number++) = count;
    Storage().SetString(ResetDoneKey, "OK");
}
}  // namespace

int RewardNewGame::CheckGemReward() {
    int levels = Storage().GetInt("Levels");
    if (levels <= 1) levels = Storage().GetInt("keyLevelOpend");
    return levels > 1 ? levels * GameSetting.ratioGemUpdate : 0;
}

void RewardNewGame::OnShow() {
    SetText(*this, "coins-count", GameConstan.GetCoin());
    SetText(*this, "gems-count", GameConstan.GetGem());
    SetText(*this, "gift-count", "+" + std::to_string(CheckGemReward()));
}

void RewardNewGame::RewardThanks() {
    if (IsClosing()) return;
    AudioManage::PlayButtonClick();
    Storage().Batch([] {
        if (!Storage().HasKey(ResetDoneKey)) ResetSavedGame();
        // Prevents the popup about this update from opening again.
        UserDataUtils::SetString(ThankedVersionKey, TheDevice().AppVersion());
    });
    GameSetting.IDWorldMap = Storage().GetInt(CurrentWorldKey, 1);
    RunHousekeeping();  // a second time, because the reset deleted what the first call stored
    onClosed = [] {
        if (auto game = DataController::Instance()) game->StartGame();
    };
    HidePopup();
}

void RewardNewGame::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("RewardThanks", &RewardNewGame::RewardThanks);
}
