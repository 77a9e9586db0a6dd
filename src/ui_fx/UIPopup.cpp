#include "ui_fx/UIPopup.h"

#include <filesystem>

#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/draw/Layers.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Touch.h"

REGISTER_COMPONENT(UIPopup);

namespace {
constexpr float Arrives = 0.4f, Goes = 0.14f, VeilTakes = 0.25f;
}

void UIPopup::Fields(FieldList& f) {
    f("BG", BG);
    f("imgBlack", imgBlack);
    f("from", from);
    f.Action("HidePopup", &UIPopup::HidePopup);
}

void UIPopup::OnCreate() {
    if (!BG) BG = node().Find("popup");
    if (!imgBlack) imgBlack = node().Find("veil");
    if (imgBlack && !imgBlack->Get<Touch>()) imgBlack->Add<Blocker>();  // nothing below can be tapped
    if (BG) rest = BG->at, restScale = BG->scale;
    if (imgBlack) veil = imgBlack->opacity;
}

void UIPopup::OnEnable() {
    closing = false;
    OnShow();
    if (imgBlack) {
        imgBlack->opacity = 0;
        Animate(*imgBlack).FadeAllTo(veil).Over(VeilTakes).RealTime();
    }
    auto shown = [this] {
        if (onShown) onShown();
    };
    if (!BG) return After(0, "shown", shown, Time::Real);
    BG->at = rest;
    if (from == "above") {
        BG->at.y = rest.y + 500;
        Animate(*BG).MoveTo(rest).Over(0.5f).Ease(Ease::OutBack).RealTime().Then(shown);
    } else {
        BG->scale = restScale * 0.8f;
        BG->opacity = 0;
        Animate(*BG).FadeAllTo(1).Over(0.1f).RealTime();
        Animate(*BG).ScaleTo(restScale).Over(Arrives).Ease(Ease::OutBack).RealTime().Then(shown);
    }
}

void UIPopup::HidePopup() {
    if (std::exchange(closing, true)) return;
    OnClose();
    if (imgBlack) Animate(*imgBlack).FadeAllTo(0).Over(Goes).RealTime();
    if (BG) {
        StopTweens(*BG);
        if (from == "above") Animate(*BG).MoveToY(rest.y + 600).Over(0.3f).Ease(Ease::InBack).RealTime();
        else Animate(*BG).ScaleTo(restScale * 0.7f).FadeAllTo(0).Over(Goes).RealTime();
    }
    auto gone = [this] {
        auto goOn = std::move(onClosed);
        node().Remove();
        if (goOn) goOn();
    };
    After(from == "above" ? 0.3f : Goes, "gone", gone, Time::Real);
}

bool HasPopup(std::string_view name) {
    return std::filesystem::exists(TheDevice().AssetFolder() / "templates/popups" /
                                   (std::string(name) + ".json"));
}

UIPopup* OpenPopup(std::string_view name) {
    if (!HasPopup(name)) {
        LogWarning("there is no screen " + std::string(name));
        return nullptr;
    }
    Node& node = TheStage().Spawn("popups/" + std::string(name), TheStage().Root());
    node.layer = Layer::Popup;
    node.order = static_cast<int>(TheStage().steps);  // the newest on top
    return node.Get<UIPopup>();
}

bool IsAnyPopupOpen() {
    for (auto* popup : TheStage().Root().GetAll<UIPopup>(false))
        if (!popup->IsClosing()) return true;
    return false;
}
