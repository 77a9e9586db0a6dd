/*
 * Drives the panel's scale from zero on enabling and back to zero on closePopup(), while the
 * button handlers skip the animation and play a sound instead.
 */
#include "popups/ClosePopup.h"

#include "app/AudioManage.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"

REGISTER_COMPONENT(ClosePopup);

void ClosePopup::AnimateScale(bool opening) {
    constexpr float PopSeconds = 0.2f;
    // Both directions share this name, so a new animation replaces a running one.
    StopTweens(node(), "pop");
    Tween tween = Animate(node()).ScaleTo(opening ? 1 : 0).Over(PopSeconds).RealTime().Named("pop");
    tween.Ease(opening ? Ease::OutBack : Ease::InBack);
    if (!opening) tween.Then([this] { node().SetActive(false); });
}

void ClosePopup::OnEnable() {
    // After an immediate close the scale is still full, so growth must restart from zero.
    node().scale = {0, 0};
    AnimateScale(/*opening=*/true);
}
void ClosePopup::closePopup() { AnimateScale(/*opening=*/false); }

void ClosePopup::ClosePopUpBtnClick() {
    AudioManage::PlayButtonClose();
    node().SetActive(false);
}
void ClosePopup::BtnClosePopUpBtnClick() {
    AudioManage::PlayButtonClose();
    node().Parent()->SetActive(false);
}

void ClosePopup::Fields(FieldList& f) {
    f.Action("closePopup", &ClosePopup::closePopup);
    f.Action("ClosePopUpBtnClick", &ClosePopup::ClosePopUpBtnClick);
    f.Action("BtnClosePopUpBtnClick", &ClosePopup::BtnClosePopUpBtnClick);
    TouchTarget::Fields(f);
}
