// The parcel with what was bought: it stands beside the RewardPopup that shows it and fills that with all that waits.
#pragma once
#include "app/OwedPrizes.h"
#include "platform/scene/Component.h"

class GroupRewardIAP : public Component {
  public:
    static void Pack(const Prize& prize, OwedPrizes owed);  // for the next one that opens
    static bool IsWaiting();
    static void Open();

    void OnEnable() override;

  private:
    void Fill();
};
