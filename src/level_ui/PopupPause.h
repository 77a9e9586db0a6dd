// Two small dialogs about hearts: "quit" warns that leaving a running level costs one, and "buy-heart" sells
// one to a player who wants to replay a lost level.
#pragma once
#include "popups/UIPopup.h"

class PopupPause : public UIPopup {
  public:
    void btnYes();      // leaves the level
    void btnNo();       // resumes the level
    void btnYesLost();  // buys a heart and plays again
    void btnNoLost();   // returns to the map

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    void ShowCostOfLeaving() const;
};
