// The whole resort is rebuilt: thanks, and gems the first time.
#pragma once
#include "app/OwedPrizes.h"
#include "popups/UIPopup.h"

class MissionComplete : public UIPopup {
  public:
    static bool IsTaken();  // the reward
    void onClaimReward();

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    Task Fly();

    int rewardGem = 50;
    OwedPrizes prizes;
    bool clicked = false;
};
