// The pause menu of a level. The player can continue, restart or leave, and switch sounds, music and
// notifications on or off. The game is muted while the menu is open.
#pragma once
#include "popups/UIPopup.h"

class PauseGameControll : public UIPopup {
  public:
    static void ResumeLevel();  // also for the dialogs that open in place of this menu
    void ContinusGame();        // closes the menu and resumes the level
    void ResetGame();           // asks first, then restarts the level
    void ClickBackMap();        // asks first, then leaves the level
    // These three turn a setting on or off.
    void SettingSound();
    void SettingMusic();
    void SettingNoti();

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
};
