// All keys of a world are found: a party with a reward, a letter from the regular guests, and the way to the next world. With
// the tap on the button the reward is recorded; whatever happens after that, it is paid, and only once.
#pragma once
#include "app/OwedPrizes.h"
#include "popups/PauseInTaps.h"
#include "popups/UIPopup.h"

class UnlockNewWorld : public UIPopup {
  public:
    static Prize RewardOf(int world);

    void ClickUnlock();

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    PauseInTaps pause;
};
