// The piggy bank: how much is in it, from when on it can be opened, and until when.
#pragma once
#include "popups/UIPopup.h"

class PiggyBankManage : public UIPopup {
  public:
    void OnUncovered() override;  // emptied: it goes

  protected:
    void OnShow() override;

  private:
    void UpdateUI();
    void ShowTime();
};
