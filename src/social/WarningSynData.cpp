#include "social/WarningSynData.h"

#include "app/AudioManage.h"
#include "platform/scene/FieldList.h"
#include "popups/Parts.h"
#include "social/CloudProgress.h"
#include "social/SceneSyncDataController.h"
#include "state/GameSetting.h"

REGISTER_COMPONENT(WarningSynData);

void WarningSynData::OnShow() {
    SetTextKey(*this, "other-device-text", MustChooseSave() ? "SaveElsewhere" : "SaveTaken");
}

void WarningSynData::btnOKClick() {
    AudioManage::PlayButtonNormalClick();
    GameSetting.isOnPause = false;
    SceneSyncDataController::Open();
}

void WarningSynData::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("btnOKClick", &WarningSynData::btnOKClick);
}
