// Shows what was missing when a level is lost, and offers to play again. Takes one heart for each attempt,
// however often the screen comes back.
#pragma once
#include "popups/UIPopup.h"

class GameLost : public UIPopup {
  public:
    void Replay();
    void BackMap();
    void OnShowNextPopup();  // opens the upgrades; this screen waits below them
    void OnUncovered() override;

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    void ShowGoal();
    void ShowRule();
    void ShowHint();
    void LoseHeart();

    int hinted = 0;  // product whose upgrade is suggested
};
