// The wheel of rewards: one free spin a day, more for coins. Price and reward are recorded before the wheel turns, so the
// player gets the reward whatever happens.
#pragma once
#include "app/PendingRewards.h"
#include "popups/UIPopup.h"

class SpinWheel : public UIPopup {
  public:
    static int PickSlot();  // by the odds; boosters 1 and 3 only once they are unlocked
    static Reward RewardOf(int slot);

    void DoSpin();
    void TurnByHand();  // a tap on the wheel itself; it only ever uses the free spin

    void Fields(FieldList& f) override;
    void OnUpdate() override;
    void OnDestroy() override;

  protected:
    void OnShow() override;

  private:
    void ShowPrice();
    Task Turn(int slot, Reward reward);
    bool isTurning = false;
    PendingRewards won;  // the reward during a spin
};
