// Shows how many gems are in the piggy bank, how many it takes to open it, and the time left.
#pragma once
#include "popups/UIPopup.h"

class PiggyBankManage : public UIPopup {
  public:
    void OnUncovered() override;  // closes the popup after the purchase

  protected:
    void OnShow() override;

  private:
    void UpdateUI();
    void ShowTime();
};
