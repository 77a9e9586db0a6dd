// The parcel that hands over purchases. It sits beside a RewardPopup and fills it with all waiting prizes.
#pragma once
#include "app/OwedPrizes.h"
#include "platform/scene/Component.h"

class GroupRewardIAP : public Component {
  public:
    // Queues a prize for the next parcel.
    static void Pack(const Prize& prize, OwedPrizes owed);
    // Queues prizes that were paid without the player seeing them: purchases and wheel prizes. With `isCarriedOver` they were
    // carried over from another saved game.
    static void PackPaid(const std::vector<Prize>& prizes, bool isCarriedOver = false);
    // When another saved game takes over: drops wheel prizes and what was carried over, as both belong to the old game.
    static void KeepPurchases();
    static bool IsWaiting();
    static void Open();

    void OnEnable() override;

  private:
    void Fill();
};
