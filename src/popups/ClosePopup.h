// Despite the name, this is a small panel. It pops up when it is enabled and closes as soon as it is touched. Unlike
// a UIPopup, it is only deactivated, not removed. Scene files may use it; none does at present.
#pragma once
#include "platform/widgets/TouchTarget.h"

class ClosePopup : public TouchTarget {
  public:
    void closePopup();             // shrinks the panel, then deactivates it
    void ClosePopUpBtnClick();     // deactivates the panel at once, without the animation
    void BtnClosePopUpBtnClick();  // deactivates the panel's parent at once

    void Fields(FieldList& f) override;
    void OnEnable() override;
    void OnDown(const Pointer&) override { closePopup(); }

  private:
    void AnimateScale(bool opening);  // false: closing
};
