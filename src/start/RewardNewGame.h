// The popup that resets a saved game from the first edition of the game, whose levels no longer exist. The player
// keeps coins, gems, boosters and purchases, and gets gems for each level reached.
#pragma once
#include "popups/UIPopup.h"

class RewardNewGame : public UIPopup {
  public:
    static int CheckGemReward();  // returns the extra gems for the levels reached
    // The popup's button: resets the saved game, unless an earlier call has done so, then starts the game.
    void RewardThanks();

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
};
