/*
 * Keeps at most one usable popup open, and lets its button close it only if a new connection check
 * succeeds.
 */
#include "start/UINoInternetHandle.h"

#include "app/AudioManage.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "state/GameConstan.h"
#include "ui_fx/ScaleAnimation.h"

REGISTER_COMPONENT(UINoInternetHandle);

void UINoInternetHandle::Show() {
    auto popup = FindComponent<UINoInternetHandle>();
    // A popup that is still closing can be found but is about to disappear, so a new one opens.
    if (!popup || popup->IsClosing()) OpenPopup("no-internet");
}

void UINoInternetHandle::TryAgain() {
    if (GameConstan.HasInternet()) {
        AudioManage::PlayButtonClose();
        return HidePopup();
    }
    AudioManage::PlayButtonNormalClick();
    Shake(*BG, /*distance=*/14);  // BG is the popup's panel
}

void UINoInternetHandle::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("TryAgain", &UINoInternetHandle::TryAgain);
}
