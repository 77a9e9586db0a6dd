#include "start/PolycyControl.h"

#include "app/AudioManage.h"
#include "app/MyFirebase.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/scene/FieldList.h"
#include "social/UserDataSyncBehavior.h"
#include "start/DataController.h"
#include "state/GameConstan.h"
#include "state/StoredKeys.h"
#include "state/UserDataUtils.h"

REGISTER_COMPONENT(PolycyControl);

void PolycyControl::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("clickButtonPolycy", &PolycyControl::clickButtonPolycy);
}

void PolycyControl::OnShow() {
    MyFirebase.TrackEvent("terms_dialog_displayed", Json::Object{{"terms_dialog_displayed", 1}});
}

void PolycyControl::clickButtonPolycy(int accept) {
    AudioManage::PlayButtonClose();
    if (!accept) return void(TheDevice().OpenLink(TheSettings().privacyLink));  // the player tapped the link
    if (IsClosing()) return;
    UserDataUtils::SetInt(PolicyAcceptedKey, 1);  // the policy is accepted, so this popup won't open again
    if (auto sync = UserDataSyncBehavior::Instance()) sync->Begin();
    GameConstan.CheckIDAdmob(nullptr);  // starts the ads, which had to wait for this
    onClosed = [] {
        if (auto game = DataController::Instance()) game->StartFirstGame();
    };
    HidePopup();
}
