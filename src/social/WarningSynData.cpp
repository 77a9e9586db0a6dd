#include "social/WarningSynData.h"

#include "app/AudioManage.h"
#include "app/ProcessLoading.h"
#include "platform/scene/FieldList.h"
#include "popups/Parts.h"
#include "social/CloudProgress.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"

REGISTER_COMPONENT(WarningSynData);

void WarningSynData::OnShow() {
    SayTerm(*this, "other-device-text", MustChoose() ? "SaveElsewhere" : "SaveTaken");
}

void WarningSynData::btnOKClick() {
    AudioManage::PlayButtonNormalClick();
    GameSetting.isOnPause = false;
    ProcessLoading::StartLoading(GameConstan.id_scene_SyncData);
}

void WarningSynData::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("btnOKClick", &WarningSynData::btnOKClick);
}
