#include "level_ui/PauseGameControll.h"

#include "app/AudioManage.h"
#include "app/LevelSetup.h"
#include "app/NotificationSwitch.h"
#include "level/LevelState.h"
#include "level/UIGamePlayHandle.h"
#include "level_ui/UIGoal.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "popups/Parts.h"
#include "popups/Switches.h"
#include "popups/WarningManage.h"
#include "state/GameSetting.h"
#include "state/LevelRules.h"

REGISTER_COMPONENT(PauseGameControll);

// Before the restart, puts the used boosters that last for the whole level back into the player's stock. Otherwise
// the player would pay for them twice.
static void Restart() {
    // When the introduction (UIGoal) closes, it takes the boosters chosen before the level out of the stock.
    const bool isIntroductionOver = !FindComponent<UIGoal>();
    if (isIntroductionOver) GiveBackBoosters();
    PlayAgain();
}

void PauseGameControll::OnShow() {
    OnPauseGame();                   // stops the chef, the guests and the clocks
    GameSetting.isPauseGame = true;  // for this menu and the dialogs opened from it; stops UnPauseGame()
    AudioManage::MuteAllAudio();
    SetTextKey(*this, "level", "Level1", {LevelName()});
    UpdateSwitches(*this);
}

void PauseGameControll::ResumeLevel() {
    AudioManage::PlayAllAudio();
    AudioManage::PlayButtonNormalClick();
    GameSetting.isPauseGame = false;
    UnPauseGame();
    // A player who has been away may have played on another device.
    if (auto levelScreens = UIGamePlayHandle::Instance()) levelScreens->ShowDelayedWarning();
}

void PauseGameControll::ContinusGame() {
    if (IsClosing()) return;
    HidePopup();
    ResumeLevel();
}

void PauseGameControll::ResetGame() {
    if (IsClosing()) return;
    AudioManage::PlayButtonClick();
    HidePopup();
    auto* dialog = WarningManage::Ask({.picture = Goal() ? Goal()->picture : "",
                                       .textKey = WouldWinNow() ? "RestartReached" : "RestartText",
                                       .yesTextKey = "Restart",
                                       .noTextKey = "QuitStay",
                                       .isDestructive = true},
                                      &Restart);
    if (dialog) dialog->onClosed = &ResumeLevel;  // for a "no"; after a "yes", the level closes anyway
}

void PauseGameControll::ClickBackMap() {
    if (IsClosing()) return;
    AudioManage::PlayButtonClick();
    HidePopup();
    OpenPopup("quit");  // a PopupPause: asks whether to leave the level
}

void PauseGameControll::SettingSound() {
    if (IsClosing()) return;  // the kitchen would stay silent
    AudioManage::SettingSound(!AudioManage::IsSoundOn());
    AudioManage::MuteAllAudio();  // the new setting is heard once the menu closes
    UpdateSwitches(*this);
}

void PauseGameControll::SettingMusic() {
    if (IsClosing()) return;  // the kitchen would stay silent
    AudioManage::SettingMusic(!AudioManage::IsMusicOn());
    AudioManage::MuteAllAudio();  // the new setting is heard once the menu closes
    UpdateSwitches(*this);
}

void PauseGameControll::SettingNoti() {
    ToggleNotifications();
    UpdateSwitches(*this);
}

void PauseGameControll::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("ContinusGame", &PauseGameControll::ContinusGame);
    f.Action("ResetGame", &PauseGameControll::ResetGame);
    f.Action("ClickBackMap", &PauseGameControll::ClickBackMap);
    f.Action("SettingSound", &PauseGameControll::SettingSound);
    f.Action("SettingMusic", &PauseGameControll::SettingMusic);
    f.Action("SettingNoti", &PauseGameControll::SettingNoti);
}
