// Thanks the player when the whole resort is rebuilt, and gives them gems the first time.
#pragma once
#include "app/PendingRewards.h"
#include "popups/UIPopup.h"

class MissionComplete : public UIPopup {
  public:
    static bool IsRewardClaimed();
    void onClaimReward();

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    Task FlyGems();

    int rewardGem = 50;  // how many gems the player gets
    PendingRewards pendingGems;
    bool clicked = false;  // ignores further taps on the button
};
