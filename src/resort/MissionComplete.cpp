#include "resort/MissionComplete.h"

#include <utility>

#include "app/AudioManage.h"
#include "platform/scene/FieldList.h"
#include "platform/storage/KeyValueStore.h"
#include "popups/FlyToWallet.h"
#include "popups/Parts.h"
#include "state/UserDataUtils.h"

REGISTER_COMPONENT(MissionComplete);

namespace {
// Stored when the player claims the gems for rebuilding the whole island. The popup can be opened again later, but
// then gives no gems. UserDataUtils writes the value, because it also syncs it with the game server.
constexpr const char* ClaimedKey = "RewardMission";
}

bool MissionComplete::IsRewardClaimed() { return Storage().HasKey(ClaimedKey); }

void MissionComplete::OnShow() {
    AudioManage::PlayCongrat();
    SetText(*this, "reward-gems", rewardGem);
    if (!IsRewardClaimed()) return;
    CollapseRow(*this, "reward", /*gap=*/24);  // removes the row with the gems
    SetTextKey(*this, "text-Collect", "F10");  // "OK", because there is nothing left to collect
}

void MissionComplete::onClaimReward() {
    if (std::exchange(clicked, true)) return;
    AudioManage::PlayButtonClick();
    if (IsRewardClaimed()) return HidePopup();
    // The claim and the pending gems are stored in one write, so the gems aren't lost if the game ends now.
    Storage().Batch([&] {
        UserDataUtils::SetString(ClaimedKey, "OK");
        pendingGems.Add({.gems = rewardGem, .reason = "REWARD_MISSION"});
    });
    Run(FlyGems());
}

Task MissionComplete::FlyGems() {
    ShrinkAway(Part(*this, "button-collect"));
    float flightSeconds = FlyToWallet({.gems = rewardGem}, Part(*this, "reward").CanvasPosition(), node());
    co_await RealSeconds(flightSeconds);
    pendingGems.Grant();
    co_await RealSeconds(1);
    HidePopup();
}

void MissionComplete::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f("rewardGem", rewardGem);
    f.Action("onClaimReward", &MissionComplete::onClaimReward);
}
