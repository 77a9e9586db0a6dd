// Two small dialogs about hearts: "quit" warns that leaving a running level costs one, "buy-heart" sells the
// one that is needed to replay a lost level.
#pragma once
#include "popups/UIPopup.h"

class PopupPause : public UIPopup {
  public:
    void btnYes();      // leaves the level
    void btnNo();       // back to the kitchen
    void btnYesLost();  // buys a heart and plays again
    void btnNoLost();   // to the map

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    void ShowLoss() const;  // what leaving costs
};
