// The popup that gives the player coins for updating the game, at most once for each version.
#pragma once
#include <array>

#include "popups/UIPopup.h"
#include "state/BoosterTable.h"

class Text;

class ThanksUpdate : public UIPopup {
  public:
    void RewardThanks();  // the button: grants the coins, then starts the game

    void Fields(FieldList& f) override;
    void OnShow() override;

  private:
    Ref<Text> numberReward;
    // Read when the popup opens. RewardThanks writes them back unchanged, so that counts that were only defaults are
    // stored, too.
    std::array<int, BoosterKindCount> boosterCounts{};
};
