#include "start/UINoInternetHandle.h"

#include "app/AudioManage.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "state/GameConstan.h"

REGISTER_COMPONENT(UINoInternetHandle);

void UINoInternetHandle::Show() {
    auto open = FindComponent<UINoInternetHandle>();
    if (!open || open->IsClosing()) OpenPopup("no-internet");
}

void UINoInternetHandle::TryAgain() {
    if (GameConstan.HasInternet()) {
        AudioManage::PlayButtonClose();
        return HidePopup();
    }
    AudioManage::PlayButtonNormalClick();
    if (!BG || HasTweens(*BG)) return;  // shakes its head
    float middle = BG->at.x;
    Animate(*BG)
        .Value(1, 0,
               [panel = BG, middle](float left) {
                   if (panel) panel->at.x = middle + 14 * left * std::sin(left * 18);
               })
        .Over(0.4f)
        .RealTime();
}

void UINoInternetHandle::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("TryAgain", &UINoInternetHandle::TryAgain);
}
