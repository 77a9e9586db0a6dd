// The popup to enter a gift code. Its gift box rocks while the code is checked. If the code is valid, RewardPopup
// takes over and shows the box opening.
#pragma once
#include <vector>

#include "app/DataAnanlytics.h"  // for ModelGiftCode
#include "popups/UIPopup.h"

class TextInput;

class UIGiftCodeHandle : public UIPopup {
  public:
    void OnClickClaimButton();

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    void SetWaiting(bool waiting);
    void ShowCodeIsWrong();
    // The table of gift codes may have several rows with the entered code.
    void RedeemFirstUsable(const std::vector<ModelGiftCode>& codes);

    Ref<TextInput> inputField;
    bool isWaiting = false;  // for the server's response
};
