// Two small dialogs about hearts; the pause menu itself is PauseGameControll. "quit" says what it costs to leave a
// running level. "buy-heart" sells a heart to a player who has none left and wants to replay a lost level.
#pragma once
#include "popups/UIPopup.h"

class PopupPause : public UIPopup {
  public:
    void btnYes();      // in "quit": leaves the level
    void btnNo();       // in "quit": resumes the level
    void btnYesLost();  // in "buy-heart": buys a heart and plays again
    void btnNoLost();   // in "buy-heart": returns to the map

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    void ShowCostOfLeaving();
    bool isFree = false;  // "quit" has promised that leaving costs no heart, even if unlimited hearts end meanwhile
};
