// The popup of the piggy bank: shows its gems, how many it needs before the player can buy them, and the time left.
#pragma once
#include "popups/UIPopup.h"

class PiggyBankManage : public UIPopup {
  public:
    void OnUncovered() override;  // closes this popup if the piggy bank was bought or has expired

  protected:
    void OnShow() override;

  private:
    void UpdateUI();  // everything except the time left
    void ShowTime();
};
