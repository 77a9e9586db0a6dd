// Asks the player for a name. A suggestion is filled in and vanishes on typing; a player who types nothing
// keeps it.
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
    void Suggest();  // fills in the suggestion if the field was left empty
    void Write();    // focuses the field; a tap beside it does, too, because there is nothing else to do here
    void Clear();
    void ShowWrong(bool wrong);

    Ref<TextInput> field;
    std::string suggested;
};
