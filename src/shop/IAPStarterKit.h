// Offers two starter kits side by side: coins, gems and boosters for real money. Each can be bought once.
#pragma once
#include "popups/UIPopup.h"

class IAPStarterKit : public UIPopup {
  public:
    static bool IsAnyForSale();

    void OnUncovered() override { ResetItem(); }  // the player may have bought a kit in the popup above

  protected:
    void OnShow() override;

  private:
    // Shows the kits that are still for sale; a single one moves to the middle. Closes the popup if there are none.
    void ResetItem();
};
