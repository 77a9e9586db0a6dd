// The parcel with what was bought: it stands beside the RewardPopup that shows it and fills that with all that waits.
#pragma once
#include "app/OwedPrizes.h"
#include "platform/scene/Component.h"

class GroupRewardIAP : public Component {
  public:
    // For the next one that opens.
    static void Pack(const Prize& prize, OwedPrizes owed);
    // Those that nobody saw arrive: purchases, and what the wheel stopped at. Some came along from another saved game.
    static void PackPaid(const std::vector<Prize>& prizes, bool cameAlong = false);
    static void KeepPurchases();  // another saved game goes on: gifts went with the one before, and what had come along into it
    static bool IsWaiting();
    static void Open();

    void OnEnable() override;

  private:
    void Fill();
};
