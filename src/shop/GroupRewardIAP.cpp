#include "shop/GroupRewardIAP.h"

#include <algorithm>
#include <utility>

#include "platform/scene/Stage.h"
#include "popups/Parts.h"
#include "popups/RewardPopup.h"

REGISTER_COMPONENT(GroupRewardIAP);

namespace {
struct QueuedReward {
    Reward reward;
    PendingRewards pending;      // empty if the reward is already granted
    bool isCarriedOver = false;  // the purchase was made in another saved game
};
std::vector<QueuedReward> queue;

bool IsPurchase(const Reward& reward) { return !reward.transaction.empty(); }

void QueueGranted(const std::vector<Reward>& rewards, bool isCarriedOver) {
    for (const Reward& reward : rewards) {
        auto isSamePurchase = [&](const QueuedReward& queued) {
            return queued.reward.transaction == reward.transaction;
        };
        // Each purchase is queued only once. Of the other rewards, only wins at the wheel are shown.
        if (IsPurchase(reward) ? std::ranges::none_of(queue, isSamePurchase) : reward.reason == "SPIN_WHEEL")
            queue.push_back({reward, {}, isCarriedOver});
    }
}
}  // namespace

void GroupRewardIAP::Add(const Reward& reward, PendingRewards pending) {
    queue.push_back({.reward = reward, .pending = std::move(pending)});
}
void GroupRewardIAP::AddGranted(const std::vector<Reward>& rewards) {
    QueueGranted(rewards, /*isCarriedOver=*/false);
}
void GroupRewardIAP::AddCarriedOver(const std::vector<Reward>& purchases) {
    QueueGranted(purchases, /*isCarriedOver=*/true);
}
void GroupRewardIAP::DropRewardsOfOldSave() {
    // Purchases made in the old game stay, because the new game gets them, too. Carried-over purchases are
    // queued again if the new game lacks them.
    std::erase_if(
        queue, [](const QueuedReward& queued) { return !IsPurchase(queued.reward) || queued.isCarriedOver; });
}
bool GroupRewardIAP::HasQueuedRewards() { return !queue.empty(); }

void GroupRewardIAP::Open() {
    // OnEnable has already called ShowQueuedRewards(), unless the popup was open before.
    OpenPopup("purchase-reward")->Get<GroupRewardIAP>()->ShowQueuedRewards();
}

void GroupRewardIAP::OnEnable() { ShowQueuedRewards(); }

void GroupRewardIAP::ShowQueuedRewards() {
    for (QueuedReward& queued : std::exchange(queue, {})) {
        if (IsPurchase(queued.reward)) SetTextKey(*this, "title", "BuyThanks");
        Get<RewardPopup>()->Add(queued.reward, std::move(queued.pending));
    }
}
