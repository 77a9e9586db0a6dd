// Thanks the player when the whole resort is rebuilt, and gives him gems the first time.
#pragma once
#include "app/PendingRewards.h"
#include "popups/UIPopup.h"

class MissionComplete : public UIPopup {
  public:
    static bool IsTaken();  // has the player had the reward?
    void onClaimReward();

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    Task Fly();

    int rewardGem = 50;
    PendingRewards rewards;
    bool clicked = false;
};
