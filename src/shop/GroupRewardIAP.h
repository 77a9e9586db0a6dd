// The popup that shows the player what they have bought, or what they won at the wheel just before they quit the
// game. This component sits on the same node as a RewardPopup and fills it with all queued rewards.
#pragma once
#include <vector>

#include "app/PendingRewards.h"
#include "platform/scene/Component.h"

class GroupRewardIAP : public Component {
  public:
    // Queues a reward. The popup grants it through `pending`, which is empty if the reward has already been granted.
    static void Add(const Reward& reward, PendingRewards pending);
    // Queues rewards that were granted without the player seeing them. Only purchases and wins at the wheel are
    // shown afterwards; other rewards are ignored.
    static void AddGranted(const std::vector<Reward>& rewards);
    // When the player chooses between the saved games on this device and in the cloud, the chosen game is granted
    // the purchases that only the other one had. This function queues them, so that the player sees them.
    static void AddCarriedOver(const std::vector<Reward>& purchases);
    // Called when the saved game from the cloud replaces the current one. Keeps only purchases made in the current
    // game, because the cloud game gets them, too. Wins at the wheel are lost. Purchases that were carried over
    // earlier are queued again by AddCarriedOver() if the cloud game lacks them.
    static void DropRewardsOfOldSave();
    static bool HasQueuedRewards();
    static void Open();

    void OnEnable() override;

  private:
    void ShowQueuedRewards();
};
