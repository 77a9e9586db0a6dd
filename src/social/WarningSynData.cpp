#include "social/WarningSynData.h"

#include "app/AudioManage.h"
#include "platform/scene/FieldList.h"
#include "popups/Parts.h"
#include "social/CloudProgress.h"
#include "social/SceneSyncDataController.h"
#include "state/GameSetting.h"

REGISTER_COMPONENT(WarningSynData);

// "SaveElsewhere" asks the player to choose a saved game; "SaveTaken" says that the game of the other device
// replaces the one on this device.
void WarningSynData::OnShow() {
    SetTextKey(*this, "other-device-text", MustChooseSave() ? "SaveElsewhere" : "SaveTaken");
}

void WarningSynData::btnOKClick() {
    AudioManage::PlayButtonNormalClick();
    GameSetting.isOnPause = false;  // in case a level was paused for this popup
    SceneSyncDataController::Open();
}

void WarningSynData::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("btnOKClick", &WarningSynData::btnOKClick);
}
