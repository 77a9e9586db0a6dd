// Asks the player for a name. The text field holds a suggestion, which disappears when the player types. If the
// player types nothing, the suggestion becomes the name.
#pragma once
#include <string>

#include "popups/UIPopup.h"

class TextInput;

class NamePopup : public UIPopup {
  public:
    void clickConfirm();  // stores the name; if it isn't valid, only shakes the field

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    void Typed();       // called after each change of the text
    void Suggest();     // fills in the suggestion if the field is blank
    void FocusField();  // also called for a tap outside the panel, because there is nothing else to do here
    void Clear();       // empties the field and focuses it
    void ShowError(bool isInvalid);

    Ref<TextInput> field;
    std::string suggestion;
};
