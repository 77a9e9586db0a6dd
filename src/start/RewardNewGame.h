// Restarts a saved game of the first edition: its levels no longer exist, but the player keeps his coins, gems and
// purchases, and gets gems for each level he had reached. This happens once per device.
#pragma once
#include "popups/UIPopup.h"

class RewardNewGame : public UIPopup {
  public:
    static bool IsOfFirstEdition();  // checks the saved game on this device
    static int CheckGemReward();     // gems for the levels he had reached
    void RewardThanks();

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
};
