// The screen after a lost level: takes a heart, shows what was missing and offers to play again.
#pragma once
#include "popups/UIPopup.h"

class GameLost : public UIPopup {
  public:
    void Replay();
    void BackMap();
    void OnShowNextPopup();  // opens the upgrades on top of this screen
    void OnUncovered() override;

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    void ShowGoal();
    void ShowRule();
    void ShowHint();  // suggests an upgrade
    void LoseHeart();

    int suggestedItem = 0;  // the number of the item whose upgrade is suggested
};
