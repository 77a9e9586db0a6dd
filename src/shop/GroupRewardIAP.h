// The parcel with what was bought: it stands beside the RewardPopup that shows it and fills that with all that waits.
#pragma once
#include "app/OwedPrizes.h"
#include "platform/scene/Component.h"

class GroupRewardIAP : public Component {
  public:
    // For the next one that opens.
    static void Pack(const Prize& prize, OwedPrizes owed);
    static void PackPaid(const std::vector<Prize>& prizes);  // those that nobody saw arrive: purchases, and what the wheel stopped at
    static void KeepPurchases();                             // a gift went with the saved game that had it
    static bool IsWaiting();
    static void Open();

    void OnEnable() override;

  private:
    void Fill();
};
