#include "level_ui/PauseGameControll.h"

#include "app/AudioManage.h"
#include "app/LevelSetup.h"
#include "level/LevelState.h"
#include "platform/scene/FieldList.h"
#include "platform/store/KeyValueStore.h"
#include "state/LevelRules.h"
#include "state/UserDataUtils.h"
#include "ui_fx/Parts.h"

REGISTER_COMPONENT(PauseGameControll);

namespace {
constexpr const char* Notices = "OpenNotifi";
bool AreNoticesOn() { return Store().GetInt(Notices, 1) == 1; }
}

void PauseGameControll::OnShow() {
    OnPauseGame();
    GameSetting.isPauseGame = true;
    AudioManage::MuteAllAudio();
    SayTerm(*this, "level", "Level1", {LevelName()});
    ShowSwitches();
}

void PauseGameControll::ShowSwitches() {
    for (auto [name, on] : {std::pair{"sound", AudioManage::IsSoundOn()},
                            {"music", AudioManage::IsMusicOn()},
                            {"notices", AreNoticesOn()}}) {
        std::string tile = std::string("switch-") + name, state = on ? "-on" : "-off";
        ShowPicture(*this, tile, std::string("screens/parts/option-") + name + state);
        ShowPicture(*this, std::string(name) + "-state", "screens/parts/switch" + state);
    }
}

void PauseGameControll::BackToKitchen() {
    AudioManage::PlayAllAudio();
    AudioManage::PlayButtonNormalClick();
    GameSetting.isPauseGame = false;
    UnPauseGame();
}

void PauseGameControll::Resume() {
    BackToKitchen();
    HidePopup();
}

void PauseGameControll::ContinusGame() {
    if (!IsClosing()) Resume();
}

void PauseGameControll::ResetGame() {
    if (IsClosing()) return;
    Resume();
    PlayAgain();
}

void PauseGameControll::ClickBackMap() {
    if (IsClosing()) return;
    AudioManage::PlayButtonClick();
    HidePopup();
    OpenPopup("quit");
}

void PauseGameControll::SettingSound() {
    AudioManage::SettingSound(!AudioManage::IsSoundOn());
    AudioManage::MuteAllAudio();
    ShowSwitches();
}

void PauseGameControll::SettingMusic() {
    AudioManage::SettingMusic(!AudioManage::IsMusicOn());
    AudioManage::MuteAllAudio();
    ShowSwitches();
}

void PauseGameControll::SettingNoti() {
    UserDataUtils::SetInt(Notices, AreNoticesOn() ? 0 : 1);
    ShowSwitches();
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
