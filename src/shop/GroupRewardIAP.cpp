#include "shop/GroupRewardIAP.h"

#include "platform/scene/Stage.h"
#include "popups/Parts.h"
#include "popups/RewardPopup.h"

REGISTER_COMPONENT(GroupRewardIAP);

namespace {
struct Parcel {
    Reward reward;
    PendingRewards owed;
    bool isCarriedOver = false;
};
std::vector<Parcel> waitingParcels;

bool IsPurchase(const Reward& reward) { return !reward.transaction.empty(); }
}  // namespace

void GroupRewardIAP::Pack(const Reward& reward, PendingRewards pending) {
    waitingParcels.push_back({.reward = reward, .owed = std::move(pending)});
}
void GroupRewardIAP::AddGranted(const std::vector<Reward>& rewards, bool isCarriedOver) {
    for (const Reward& reward : rewards) {
        auto isSame = [&](const Parcel& parcel) { return parcel.reward.transaction == reward.transaction; };
        if (IsPurchase(reward) ? std::ranges::none_of(waitingParcels, isSame) : reward.reason == "SPIN_WHEEL")
            waitingParcels.push_back({reward, {}, isCarriedOver});
    }
}
void GroupRewardIAP::DropRewardsOfOldSave() {
    std::erase_if(waitingParcels,
                  [](const Parcel& parcel) { return !IsPurchase(parcel.reward) || parcel.isCarriedOver; });
}
bool GroupRewardIAP::IsWaiting() { return !waitingParcels.empty(); }

void GroupRewardIAP::Open() {
    OpenPopup("purchase-reward")->Get<GroupRewardIAP>()->Fill();  // it may have been open already
}

void GroupRewardIAP::OnEnable() { Fill(); }

void GroupRewardIAP::Fill() {
    for (Parcel& parcel : std::exchange(waitingParcels, {})) {
        if (IsPurchase(parcel.reward)) SetTextKey(*this, "title", "BuyThanks");
        Get<RewardPopup>()->Add(parcel.reward, std::move(parcel.owed));
    }
}
