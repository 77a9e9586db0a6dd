#include "social/SceneSyncDataController.h"

#include "app/AudioManage.h"
#include "app/ProcessLoading.h"
#include "platform/scene/FieldList.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Input.h"
#include "popups/CloseTopmost.h"
#include "popups/Parts.h"
#include "popups/WarningManage.h"
#include "social/CloudProgress.h"
#include "social/MyFacebookUtil.h"
#include "social/UserDataSyncBehavior.h"
#include "state/CleanName.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/LimitedOffer.h"
#include "state/UserDataSyncTask.h"

REGISTER_COMPONENT(SceneSyncDataController);

void SceneSyncDataController::Open() {
    if (auto sync = UserDataSyncBehavior::Instance()) sync->DoRelogin();  // fetches the server's saved game
    ProcessLoading::StartLoading(GameConstan.id_scene_SyncData);
}

void SceneSyncDataController::OnShow() {
    // Nothing may change while the player compares the games.
    if (auto sync = UserDataSyncBehavior::Instance()) sync->Stop();
    FillCard("device", SavedGame::OfDevice());
    FillCard("cloud", SavedGame::OfCloud());
    // After a login, the device may be somebody else's, and so may its game.
    const bool canUndoLogin = MyFacebookUtil::IsLoginUnsynced();
    ShowPart(*this, "button-close", canUndoLogin);
    if (canUndoLogin)
        SetTextKey(*this, "choice-text", "SaveLogin", {CleanNameOrChef(Storage().GetString(SocialNameKey))});
    // The back button (Esc) presses the close button of the topmost popup.
    TheInput().onBack = &CloseTopmost;
    if (MustChooseSave()) return;
    // The player needn't choose: the game continues with the server's saved game if it offers one, otherwise with
    // the one on this device.
    After(RealSeconds(0), "choose",
          [this] { UserDataSyncBehavior::IsServerSaveOffered() ? ContinueWith("CLOUD") : Restart(); });
}

void SceneSyncDataController::OnClose() { TheInput().onBack = {}; }

void SceneSyncDataController::FillCard(const std::string& card, const SavedGame& game) {
    SetTextKey(*this, card + "/level", "Level1", {game.level});
    SetTextKey(*this, card + "/world", game.world);
    SetText(*this, card + "/coins", game.coins);
    SetText(*this, card + "/gems", game.gems);
    SetText(*this, card + "/time", game.time);
}

void SceneSyncDataController::clickChoiceProgress(const std::string& choice) {
    if (IsClosing()) return;
    AudioManage::PlayButtonNormalClick();
    const SavedGame chosen = choice == "CLOUD" ? SavedGame::OfCloud() : SavedGame::OfDevice();
    WarningManage::Ask({.picture = choice == "CLOUD" ? "hub/parts/save-cloud" : "hub/parts/save-device",
                        .textKey = "SaveLose",
                        .values = {chosen.level, Translate(chosen.world)},
                        .yesTextKey = "Continue",
                        .noTextKey = "RateNo"},
                       [self = Ref(this), choice] {
                           if (self) self->ContinueWith(choice);
                       });
}

void SceneSyncDataController::UndoLogin() {
    if (IsClosing()) return;
    AudioManage::PlayButtonClose();
    MyFacebookUtil::UndoLogin();
    Restart();
}

void SceneSyncDataController::ContinueWith(const std::string& choice) {
    // If the server's game turns out to be unusable, the player can only keep the one on this device.
    if (choice != "CLOUD") KeepLocalProgress();
    else if (!UseCloudProgress()) return void(Part(*this, "keep-cloud").Get<Button>()->interactable = false);
    Restart();
}

void SceneSyncDataController::Restart() {
    HidePopup();
    GameSettingState settings;
    settings.localPriceDictionary = GameSetting.localPriceDictionary;  // prices are the same in every saved game
    settings._priceDictionary = GameSetting._priceDictionary;
    GameSetting = settings;
    // Prevents a limited offer on the map after the restart. LimitedOffer::Renew() takes a start without this key for
    // the very first one, which brings no such offer.
    Storage().DeleteKey(LimitedOffer::StageKey);
    constexpr float MinSeconds = 0.3f;
    ProcessLoading::StartLoading(GameConstan.id_scene_Loading, MinSeconds);
}

void SceneSyncDataController::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("clickChoiceProgress", &SceneSyncDataController::clickChoiceProgress);
    f.Action("UndoLogin", &SceneSyncDataController::UndoLogin);
}
