// Asks the player for a name. The field holds a suggestion, which vanishes when the player types; a player
// who types nothing keeps it.
#pragma once
#include "popups/UIPopup.h"

class TextInput;

class NamePopup : public UIPopup {
  public:
    void clickConfirm();

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    void Typed();
    void Suggest();     // fills in the suggestion if the field was left empty
    void FocusField();  // also called for a tap beside the field, because there is nothing else to do here
    void Clear();
    void ShowError(bool isInvalid);

    Ref<TextInput> field;
    std::string suggestion;
};
