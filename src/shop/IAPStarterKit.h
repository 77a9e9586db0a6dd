// Two starter kits, side by side. A kit disappears once it is bought, and the other one moves to the middle.
#pragma once
#include "popups/UIPopup.h"

class IAPStarterKit : public UIPopup {
  public:
    static bool IsAnyForSale();

    void OnUncovered() override { ResetItem(); }

  protected:
    void OnShow() override;

  private:
    void ResetItem();  // shows the kits that are still for sale; closes the popup if there are none
};
