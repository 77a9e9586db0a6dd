// The level is lost: shows what was missing, takes a heart, once for each attempt however often the screen comes back,
// and offers to play again.
#pragma once
#include "popups/UIPopup.h"

class GameLost : public UIPopup {
  public:
    void Replay();
    void BackMap();
    void OnShowNextPopup();  // upgrades; the screen waits below
    void OnUncovered() override;

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    void ShowGoal();
    void ShowRule();
    void ShowHint();
    void LoseHeart();

    int hinted = 0;  // the product whose upgrade it shows
};
