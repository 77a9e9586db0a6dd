#include "shop/GroupRewardIAP.h"

#include "platform/scene/Stage.h"
#include "popups/Parts.h"
#include "popups/RewardPopup.h"

REGISTER_COMPONENT(GroupRewardIAP);

namespace {
struct Parcel {
    Prize prize;
    OwedPrizes owed;
    bool isCarriedOver = false;
};
std::vector<Parcel> waitingParcels;

bool IsPurchase(const Prize& prize) { return !prize.transaction.empty(); }
}  // namespace

void GroupRewardIAP::Pack(const Prize& prize, OwedPrizes owed) {
    waitingParcels.push_back({.prize = prize, .owed = std::move(owed)});
}
void GroupRewardIAP::AddPaid(const std::vector<Prize>& prizes, bool isCarriedOver) {
    for (const Prize& prize : prizes) {
        auto isSame = [&](const Parcel& parcel) { return parcel.prize.transaction == prize.transaction; };
        if (IsPurchase(prize) ? std::ranges::none_of(waitingParcels, isSame) : prize.reason == "SPIN_WHEEL")
            waitingParcels.push_back({prize, {}, isCarriedOver});
    }
}
void GroupRewardIAP::KeepPurchases() {
    std::erase_if(waitingParcels,
                  [](const Parcel& parcel) { return !IsPurchase(parcel.prize) || parcel.isCarriedOver; });
}
bool GroupRewardIAP::IsWaiting() { return !waitingParcels.empty(); }

void GroupRewardIAP::Open() {
    OpenPopup("purchase-reward")->Get<GroupRewardIAP>()->Fill();  // it may have been open already
}

void GroupRewardIAP::OnEnable() { Fill(); }

void GroupRewardIAP::Fill() {
    for (Parcel& parcel : std::exchange(waitingParcels, {})) {
        if (IsPurchase(parcel.prize)) SetTextKey(*this, "title", "BuyThanks");
        Get<RewardPopup>()->Add(parcel.prize, std::move(parcel.owed));
    }
}
