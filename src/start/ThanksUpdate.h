// Thanks a player who has just updated the game, once for each version, with a few coins.
#pragma once
#include <array>

#include "popups/UIPopup.h"
#include "state/BoosterTable.h"

class Text;

class ThanksUpdate : public UIPopup {
  public:
    void RewardThanks();

    void Fields(FieldList& f) override;
    void OnShow() override;

  private:
    Ref<Text> numberReward;
    std::array<int, BoosterKinds> boosters{};  // the player's counts when it opened; restored with the reward
};
