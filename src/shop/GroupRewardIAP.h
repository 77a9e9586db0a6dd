// The popup that shows the player what they have bought, or what they won at the wheel just before the game ended.
// This component sits on the same node as a RewardPopup and fills it with all queued rewards.
#pragma once
#include "app/PendingRewards.h"
#include "platform/scene/Component.h"

class GroupRewardIAP : public Component {
  public:
    // Queues a reward that the popup will grant.
    static void Add(const Reward& reward, PendingRewards pending);
    // Queues rewards that were granted without the player seeing them. Only purchases and wins at the wheel are
    // shown afterwards; other rewards are ignored.
    static void AddGranted(const std::vector<Reward>& rewards);
    // Queues purchases that were made in another saved game and have already been granted in this one.
    static void AddCarriedOver(const std::vector<Reward>& purchases);
    // Called when another saved game takes over: drops wins at the wheel and carried-over purchases, because they
    // belong to the old one. Other purchases stay, because the new saved game gets them, too.
    static void DropRewardsOfOldSave();
    static bool HasQueuedRewards();
    static void Open();

    void OnEnable() override;

  private:
    void Fill();
};
