// The wheel of treats: a spin a day is free, more cost coins. Price and prize are written down when it begins to turn; whatever
// happens then, the player gets what he has won.
#pragma once
#include "app/OwedPrizes.h"
#include "popups/UIPopup.h"

class SpinWheel : public UIPopup {
  public:
    static int PickSlot();  // by the odds; none with a helper the player does not know yet
    static Prize PrizeOf(int slot);

    void DoSpin();
    void TurnByHand();  // a tap on the wheel itself, which never costs anything

    void Fields(FieldList& f) override;
    void OnUpdate() override;
    void OnDestroy() override;

  protected:
    void OnShow() override;

  private:
    void ShowPrice();
    Task Turn(int slot, Prize prize);
    bool turns = false;
    OwedPrizes won;  // while it turns
};
