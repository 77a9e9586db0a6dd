// The parcel that hands over purchases. It sits beside a RewardPopup and fills it with all waiting prizes.
#pragma once
#include "app/OwedPrizes.h"
#include "platform/scene/Component.h"

class GroupRewardIAP : public Component {
  public:
    // Queues a prize for the next parcel.
    static void Pack(const Prize& prize, OwedPrizes owed);
    // Queues prizes that were paid without the player seeing them: purchases and wheel prizes. `isCarriedOver` means
    // that they come from another saved game.
    static void AddPaid(const std::vector<Prize>& prizes, bool isCarriedOver = false);
    // Called when another saved game takes over: drops wheel prizes and what was carried over, which belong to the old one.
    static void KeepPurchases();
    static bool IsWaiting();
    static void Open();

    void OnEnable() override;

  private:
    void Fill();
};
