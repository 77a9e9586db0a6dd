#include "start/PolycyControl.h"

#include "app/AudioManage.h"
#include "app/MyFirebase.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/scene/FieldList.h"
#include "start/DataController.h"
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
    // 0: the player tapped the link to the privacy policy; 1: the button that accepts it
    if (accept == 0) return void(TheDevice().OpenLink(TheSettings().privacyLink));
    if (IsClosing()) return;
    UserDataUtils::SetInt("FirstInteraction", 1);
    HidePopup();
    if (auto game = DataController::Instance()) game->StartGame();
}
