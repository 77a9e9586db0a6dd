// The parcel: a RewardPopup that shows the player what they have bought, or won at the wheel just before the game
// ended. This component sits beside the RewardPopup and fills it with all queued rewards.
#pragma once
#include "app/PendingRewards.h"
#include "platform/scene/Component.h"

class GroupRewardIAP : public Component {
  public:
    // Queues a reward for the next parcel, which grants it.
    static void Add(const Reward& reward, PendingRewards pending);
    // Queues rewards that were granted without the player seeing them. Only purchases and wins at the wheel are
    // shown afterwards; other rewards are ignored. `isCarriedOver` means that they come from another saved game.
    static void AddGranted(const std::vector<Reward>& rewards, bool isCarriedOver = false);
    // Called when another saved game takes over: drops wins at the wheel and what was carried over, because they
    // belong to the old one.
    static void DropRewardsOfOldSave();
    static bool HasQueuedRewards();
    static void Open();

    void OnEnable() override;

  private:
    void Fill();
};
