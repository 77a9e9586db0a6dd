// Celebrates that the player has all keys of a world, and rewards them. A letter from the regular guests opens next.
// After it, the game goes to the next world, or to WorldMap if that world is still locked or not installed. A tap on
// the button stores the reward as pending, so that it is granted exactly once, even if the game is closed right
// afterwards.
#pragma once
#include "app/PendingRewards.h"
#include "popups/TapCooldown.h"
#include "popups/UIPopup.h"

class UnlockNewWorld : public UIPopup {
  public:
    static Reward RewardForAllKeys(int world);

    void ClickUnlock();  // claims the reward; the next world is unlocked later, by WorldMap

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    TapCooldown tapCooldown;  // ignores taps just after the screen has opened
};
