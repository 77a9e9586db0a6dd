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
    std::array<int, BoosterKindCount> boosterCounts{};  // what the player had when the popup opened
};
