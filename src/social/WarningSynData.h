// Tells the player that they have also played on another device, and leads to the choice between the two saved
// games. If MustChooseSave() is false, there is no choice: the other device's game replaces the one on this device.
// The popup can open during a level; leaving the level this way costs neither a heart nor the boosters used in it.
#pragma once
#include "popups/UIPopup.h"

class WarningSynData : public UIPopup {
  public:
    void btnOKClick();
    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
};
