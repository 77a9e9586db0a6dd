// The pause menu of a level: continue, restart, leave, or switch sounds, music and notifications. Everything
// is muted while it is open.
#pragma once
#include "popups/UIPopup.h"

class PauseGameControll : public UIPopup {
  public:
    static void BackToKitchen();  // resumes the level from this menu or any screen it led to
    void ContinusGame();
    void ResetGame();  // restarts the level, after asking
    void ClickBackMap();
    void SettingSound();
    void SettingMusic();
    void SettingNoti();

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
};
