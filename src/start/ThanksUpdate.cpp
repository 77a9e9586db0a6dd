#include "start/ThanksUpdate.h"

#include <string>

#include "app/AudioManage.h"
#include "app/PendingRewards.h"
#include "platform/device/Device.h"
#include "platform/scene/FieldList.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Text.h"
#include "start/DataController.h"
#include "state/GameData.h"
#include "state/GameSetting.h"
#include "state/StoredKeys.h"
#include "state/UserDataUtils.h"

REGISTER_COMPONENT(ThanksUpdate);

void ThanksUpdate::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f("numberReward", numberReward);
    f.Action("RewardThanks", &ThanksUpdate::RewardThanks);
}

void ThanksUpdate::OnShow() {
    numberReward->SetText("+" + std::to_string(GameSetting.coinThanks));
    for (int number = 1; int& count : boosterCounts) count = GameData.BoosterCount(number++);
}

void ThanksUpdate::RewardThanks() {
    if (IsClosing()) return;
    AudioManage::PlayButtonClick();
    Storage().Batch([&] {
        // The temporary PendingRewards grants the coins in its destructor, at the end of this statement.
        PendingRewards().Add({.coins = GameSetting.coinThanks, .reason = "THANK_UPDATE"});
        // Changes no count, but stores those that were only defaults so far.
        for (int number = 1; int count : boosterCounts) GameData.BoosterCount(number++) = count;
        UserDataUtils::SetString(ThankedVersionKey, TheDevice().AppVersion());
    });
    onClosed = [] {
        if (auto game = DataController::Instance()) game->StartGame();
    };
    HidePopup();
}
