// A small note that pops up when it is enabled and closes when it is tapped. No scene uses it at present.
#pragma once
#include "platform/widgets/TouchTarget.h"

class ClosePopup : public TouchTarget {
  public:
    void closePopup();
    void ClosePopUpBtnClick();     // hides the note at once, without shrinking
    void BtnClosePopUpBtnClick();  // hides the parent at once

    void Fields(FieldList& f) override;
    void OnEnable() override;
    void OnDown(const Pointer&) override { closePopup(); }

  private:
    void Grow(bool shown);
};
