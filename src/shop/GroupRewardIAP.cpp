#include "shop/GroupRewardIAP.h"

#include "platform/scene/Stage.h"
#include "shop/Grant.h"
#include "ui_fx/RewardPopup.h"

REGISTER_COMPONENT(GroupRewardIAP);

namespace {
struct Parcel {
    std::string transaction;  // "": of an earlier run, there is nothing left to do but to show it
    Prize prize;
    OwedPrizes owed;
};
std::vector<Parcel> waiting;
}  // namespace

void GroupRewardIAP::Pack(const std::string& transaction, const Prize& prize, OwedPrizes owed) {
    waiting.push_back({transaction, prize, std::move(owed)});
}
void GroupRewardIAP::PackPaid(const std::vector<Prize>& prizes) {
    for (const Prize& one : prizes)
        if (one.reason == Grant::Reason) waiting.push_back({"", one, {}});
}
bool GroupRewardIAP::IsWaiting() { return !waiting.empty(); }

void GroupRewardIAP::OweAgain() {
    for (Parcel& one : waiting)
        if (!one.transaction.empty() && !Grant::IsDone(one.transaction))
            Grant::Owe(one.transaction, one.prize, one.owed);
}

void GroupRewardIAP::Open() {
    UIPopup* popup = OpenPopup("purchase-reward");
    if (popup) popup->Get<GroupRewardIAP>()->Fill();  // it may have been open
}

void GroupRewardIAP::OnEnable() { Fill(); }

void GroupRewardIAP::Fill() {
    for (Parcel& one : std::exchange(waiting, {})) Get<RewardPopup>()->Add(one.prize, std::move(one.owed));
}
