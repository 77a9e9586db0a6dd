#include "meta/RateScript.h"

#include "app/AudioManage.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/scene/FieldList.h"
#include "state/AppHooks.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/StoredKeys.h"
#include "state/UserDataUtils.h"

REGISTER_COMPONENT(RateScript);

void RateScript::Rate() {
    if (IsClosing()) return;
    if (!GameConstan.HasInternet()) return AppHooks.ShowNoInternet();
    AudioManage::PlayButtonClick();
    if (TheDevice().OpenLink(TheSettings().storeLink))
        UserDataUtils::SetString(RatedKey, "OK");  // the game never asks again
    HidePopup();
}

void RateScript::NoThanks() {
    GameSetting._showRate = 0;  // wins since the last request; the game asks again after a few more
    Dismiss();                  // like HidePopup(), but with a sound
}

void RateScript::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("Rate", &RateScript::Rate);
    f.Action("NoThanks", &RateScript::NoThanks);
}
