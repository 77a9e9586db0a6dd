// The screen after a lost level: shows what was missing and offers to play again. Takes one heart for each
// attempt, even if the screen opens more than once.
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

    int suggestedProduct = 0;  // its station is the one to upgrade
};
