#include "popups/ClosePopup.h"

#include "app/AudioManage.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"

REGISTER_COMPONENT(ClosePopup);

void ClosePopup::Grow(bool shown) {
    constexpr float PopSeconds = 0.2f;
    StopTweens(node(), "pops");
    Tween tween = Animate(node()).ScaleTo(shown ? 1 : 0).Over(PopSeconds).RealTime().Named("pops");
    tween.Ease(shown ? Ease::OutBack : Ease::InBack);
    if (!shown) tween.Then([this] { node().SetActive(false); });
}

void ClosePopup::OnEnable() {
    node().scale = {0, 0};
    Grow(true);
}
void ClosePopup::closePopup() { Grow(false); }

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
