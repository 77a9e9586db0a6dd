// A small note that pops up when it shows and goes with a tap anywhere on it. No scene uses it now.
#pragma once
#include "platform/widgets/Touch.h"

class ClosePopup : public Touch {
  public:
    void closePopup();
    void ClosePopUpBtnClick();     // from a button of its own: at once
    void BtnClosePopUpBtnClick();  // from a button of the note below: all of it

    void Fields(FieldList& f) override;
    void OnEnable() override;
    void OnDown(const Pointer&) override { closePopup(); }

  private:
    void Grow(bool shown);
};
