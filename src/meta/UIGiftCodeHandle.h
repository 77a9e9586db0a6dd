// The player types a gift code. A good one opens its box, a wrong one shakes.
#pragma once
#include "app/DataAnanlytics.h"
#include "popups/UIPopup.h"

class TextInput;

class UIGiftCodeHandle : public UIPopup {
  public:
    void OnClickClaimButton();

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    void Wait(bool waits);
    void Refuse();
    void Judge(const std::vector<ModelGiftCode>& codes);

    Ref<TextInput> inputField;
    bool waiting = false;  // for an answer
};
