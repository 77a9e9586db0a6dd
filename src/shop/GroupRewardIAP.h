// The parcel that hands over purchases. It sits beside a RewardPopup and fills it with all waiting rewards.
#pragma once
#include "app/PendingRewards.h"
#include "platform/scene/Component.h"

class GroupRewardIAP : public Component {
  public:
    // Queues a reward for the next parcel.
    static void Pack(const Reward& reward, PendingRewards pending);
    // Queues rewards that were paid without the player seeing them: purchases and wheel rewards. `isCarriedOver` means
    // that they come from another saved game.
    static void AddGranted(const std::vector<Reward>& rewards, bool isCarriedOver = false);
    // Called when another saved game takes over: drops wheel rewards and what was carried over, which belong to the old one.
    static void DropRewardsOfOldSave();
    static bool IsWaiting();
    static void Open();

    void OnEnable() override;

  private:
    void Fill();
};
