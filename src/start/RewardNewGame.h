// A player of the game's first edition begins anew: its levels are gone, but coins, gems and all he has bought come along, and
// each level he had reached brings gems. It happens once on a device.
#pragma once
#include "popups/UIPopup.h"

class RewardNewGame : public UIPopup {
  public:
    static bool IsOfFirstEdition();  // the saved game here
    static int CheckGemReward();     // for the levels he had reached
    void RewardThanks();

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
};
