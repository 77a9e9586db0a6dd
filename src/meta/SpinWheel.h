// The wheel of fortune: one free spin a day, more for coins. The payment and the reward are recorded before the
// wheel turns, so the player gets the reward even if the game ends during the spin.
#pragma once
#include "app/PendingRewards.h"
#include "popups/UIPopup.h"

class SpinWheel : public UIPopup {
  public:
    static int PickSlot();  // the slot where the wheel will stop: random, by the odds in the balance tables
    static Reward RewardOf(int slot);

    void DoSpin();      // for the button: uses the free spin, or else takes the payment
    void TurnByHand();  // for a tap on the wheel itself: spins only if that is free

    void Fields(FieldList& f) override;
    void OnUpdate() override;
    void OnDestroy() override;

  protected:
    void OnShow() override;

  private:
    void ShowChances();
    void UpdateButtons();
    Task PlaySpin(int slot, Reward reward);
    bool isSpinning = false;
    float lastTurned = 0;          // how far the wheel had turned by the last step, in degrees
    PendingRewards pendingReward;  // the reward of the current spin, until RewardPopup takes it over
};
