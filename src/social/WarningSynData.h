// The player has cooked on another device, too: from here he goes and chooses. Leaving a level that way costs no heart.
#pragma once
#include "popups/UIPopup.h"

class WarningSynData : public UIPopup {
  public:
    void btnOKClick();
    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
};
