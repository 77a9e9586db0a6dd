// After the last level: more is cooking. Whoever leaves an e-mail address gets the newsletter and, once, some gems.
#pragma once
#include "popups/UIPopup.h"

class Toggle;
class TextInput;

class UIComingSoonHandle : public UIPopup {
  public:
    void CheckAddress();
    void OnClickSubscribe();
    void OnClickSubscribeButton();  // the page of the newsletter, in the browser

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    Ref<TextInput> inputField;
    Ref<Toggle> toggleAccept;
};
