// The level stands still: go on, begin it anew, leave it, or switch sounds. Nothing is heard while it is open.
#pragma once
#include "popups/UIPopup.h"

class PauseGameControll : public UIPopup {
  public:
    static void BackToKitchen();  // from any screen that came of it
    void ContinusGame();
    void ResetGame();  // asks first
    void ClickBackMap();
    void SettingSound();
    void SettingMusic();
    void SettingNoti();

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
};
