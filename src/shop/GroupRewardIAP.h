// The popup that shows the player what they have bought, or what they won at the wheel just before they quit the
// game. This component sits on the same node as a RewardPopup and fills it with all queued rewards.
#pragma once
#include "app/PendingRewards.h"
#include "platform/scene/Component.h"

class GroupRewardIAP : public Component {
  public:
    // Queues a reward. The popup grants it, unless `pending` has already been granted.
    static void Add(const Reward& reward, PendingRewards pending);
    // Queues rewards that were granted without the player seeing them. Only purchases and wins at the wheel are
    // shown afterwards; other rewards are ignored.
    static void AddGranted(const std::vector<Reward>& rewards);
    // Queues purchases that were made in another saved game and have already been granted in this one. That happens
    // when the player chooses between the game on this device and the one in the cloud.
    static void AddCarriedOver(const std::vector<Reward>& purchases);
    // Called when the saved game from the cloud replaces the current one. Drops wins at the wheel, which are lost
    // with the old game, and carried-over purchases, which AddCarriedOver() queues again if the new game lacks them.
    // Other purchases stay, because the new game gets them, too.
    static void DropRewardsOfOldSave();
    static bool HasQueuedRewards();
    static void Open();

    void OnEnable() override;

  private:
    void ShowQueuedRewards();
};
