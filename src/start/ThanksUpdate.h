// Thanks a player who has updated the game with a few coins, once for each version.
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
    std::array<int, BoosterKindCount> boosters{};  // the player's boosters when the popup opened
};
