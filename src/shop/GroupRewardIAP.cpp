#include "shop/GroupRewardIAP.h"

#include "platform/scene/Stage.h"
#include "popups/Parts.h"
#include "popups/RewardPopup.h"

REGISTER_COMPONENT(GroupRewardIAP);

namespace {
struct Parcel {
    Prize prize;
    OwedPrizes owed;
    bool cameAlong = false;
};
std::vector<Parcel> waiting;

bool IsPurchase(const Prize& prize) { return !prize.transaction.empty(); }
}  // namespace

void GroupRewardIAP::Pack(const Prize& prize, OwedPrizes owed) {
    waiting.push_back({.prize = prize, .owed = std::move(owed)});
}
void GroupRewardIAP::PackPaid(const std::vector<Prize>& prizes, bool cameAlong) {
    for (const Prize& one : prizes) {
        auto isSame = [&](const Parcel& other) { return other.prize.transaction == one.transaction; };
        if (IsPurchase(one) ? std::ranges::none_of(waiting, isSame) : one.reason == "SPIN_WHEEL")
            waiting.push_back({one, {}, cameAlong});
    }
}
void GroupRewardIAP::KeepPurchases() {
    std::erase_if(waiting, [](const Parcel& one) { return !IsPurchase(one.prize) || one.cameAlong; });
}
bool GroupRewardIAP::IsWaiting() { return !waiting.empty(); }

void GroupRewardIAP::Open() {
    OpenPopup("purchase-reward")->Get<GroupRewardIAP>()->Fill();  // it may have been open already
}

void GroupRewardIAP::OnEnable() { Fill(); }

void GroupRewardIAP::Fill() {
    for (Parcel& one : std::exchange(waiting, {})) {
        if (IsPurchase(one.prize)) SayTerm(*this, "title", "BuyThanks");
        Get<RewardPopup>()->Add(one.prize, std::move(one.owed));
    }
}
