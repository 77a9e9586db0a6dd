// Says that the player has also played on another device, and leads to the choice between the two saved games.
// Leaving a level this way costs no heart.
#pragma once
#include "popups/UIPopup.h"

class WarningSynData : public UIPopup {
  public:
    void btnOKClick();
    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
};
