// The popup that resets a saved game from the first edition of the game, whose levels no longer exist. The player
// keeps coins, gems, boosters and purchases, and gets gems for each level reached.
#pragma once
#include "popups/UIPopup.h"

class RewardNewGame : public UIPopup {
  public:
    static bool IsSaveFromFirstEdition();  // checks the saved game on this device
    static int CheckGemReward();           // returns the extra gems for the levels reached
    void RewardThanks();  // the button: resets the saved game if that hasn't happened yet, then starts the game

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
};
