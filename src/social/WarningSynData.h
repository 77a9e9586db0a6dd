// Tells the player that they have also played on another device, and leads to the choice between the two saved
// games. If MustChooseSave() is false, the player continues with the other saved game without a choice. The popup
// can open during a level; leaving the level this way costs no heart.
#pragma once
#include "popups/UIPopup.h"

class WarningSynData : public UIPopup {
  public:
    void btnOKClick();
    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
};
