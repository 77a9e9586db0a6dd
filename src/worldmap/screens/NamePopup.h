// Asks the chef for a name. One is suggested and makes room for what is typed; whoever types nothing keeps it.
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
    void Suggest();  // where the field was left empty
    void Write();    // there is nothing else to do here: a tap beside the field means it, too
    void Clear();
    void ShowWrong(bool wrong);

    Ref<TextInput> field;
    std::string suggested;
};
