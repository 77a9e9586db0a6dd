// Rewards the player for winning all keys of a world. Despite its name, it doesn't unlock the next world:
// WorldMap does that later. A tap on the button stores the reward as pending, so that it is granted exactly once,
// even if the game is closed right afterwards.
#pragma once
#include "app/PendingRewards.h"
#include "popups/UIPopup.h"

class UnlockNewWorld : public UIPopup {
  public:
    static Reward RewardForAllKeys(int world);

    void ClickUnlock();  // claims the reward

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
};
