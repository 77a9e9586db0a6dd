// Announces that more levels will come after the last one. A player who leaves an e-mail address gets the
// newsletter and, once, some gems.
#pragma once
#include "popups/UIPopup.h"

class Toggle;
class TextInput;

class UIComingSoonHandle : public UIPopup {
  public:
    void ValidateEmail();           // marks an invalid address with a cross
    void OnClickSubscribe();        // sends the e-mail address and grants the gems
    void OnClickSubscribeButton();  // opens the newsletter's page in the browser instead, without a gift

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    Ref<TextInput> inputField;
    Ref<Toggle> toggleAccept;  // the player agrees to get the newsletter
};
