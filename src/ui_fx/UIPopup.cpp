/*
 * Opens, animates and closes popups. OpenPopup() spawns a template under the stage root; enabling
 * it fades the node in and grows the panel, then calls onShown. HidePopup() shrinks and fades the
 * parts, and after `timeClose` removes the node and calls onClosed. The panel's scale and the
 * veil's opacity are stored in OnCreate(), before the opening sets both to 0, because the
 * animations need them as targets.
 */
#include "ui_fx/UIPopup.h"

#include <filesystem>

#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/draw/Layers.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Touch.h"
#include "state/GameSupportUI.h"
#include "ui_fx/EFPopupBtn.h"

REGISTER_COMPONENT(UIPopup);

using namespace GameSupportUI;

void UIPopup::Fields(FieldList& f) {
    f("BG", BG);
    f("imgBlack", imgBlack);
    f.Action("HidePopup", &UIPopup::HidePopup);
}

void UIPopup::OnCreate() {
    if (!BG) BG = node().Find("popup");
    if (!imgBlack) imgBlack = node().Find("veil");
    if (imgBlack && !imgBlack->Get<Touch>()) imgBlack->Add<Blocker>();  // nothing below can be tapped
    if (BG) restScale = BG->scale;
    if (imgBlack) dark = imgBlack->opacity;
}

void UIPopup::OnEnable() {
    closing = false;
    OnShow();
    if (BG && !BG->Get<EFPopupBtn>()) BG->Add<EFPopupBtn>().BringInButtons();
    ShowPopup([this] {
        if (onShown) onShown();
    });
}

void UIPopup::ShowPopup(std::function<void()> callBack) {
    constexpr float FiguresTake = 0.2f;  // what stands beside the panel
    node().opacity = 0;
    Animate(node()).FadeAllTo(1).Over(FiguresTake).RealTime();
    if (imgBlack) {  // it still darkens when the panel has arrived
        imgBlack->opacity = 0;
        Animate(*imgBlack).FadeAllTo(dark).Over(timeStart + timeFade).RealTime();
    }
    if (!callBack) callBack = [] {};
    // A popup without a panel has no tween to wait for, but its callback still has to run.
    if (!BG) return After(0, "shown", std::move(callBack), Time::Real);
    BG->scale = {0, 0};
    Animate(*BG).ScaleTo(restScale).Over(timeStart).Ease(Ease::OutBack).RealTime().Then(std::move(callBack));
}

void UIPopup::HidePopup() {
    // A second call while closing ends here, so OnClose() and the removal happen once; OnEnable()
    // clears the flag.
    if (std::exchange(closing, true)) return;
    OnClose();
    if (BG) {
        // An opening still under way would otherwise keep growing the panel while it should
        // shrink.
        StopTweens(*BG);
        Animate(*BG).ScaleTo(restScale * endScale).Over(timeClose).RealTime();
    }
    // The veil is left out because LiftVeil() fades it later.
    for (Node* part : node().Children())
        if (part != imgBlack.Get()) Animate(*part).FadeAllTo(0).Over(timeClose).RealTime();
    auto gone = [this] {
        // Moved out first, since `this` may not outlive Remove(). It runs last, so it finds this
        // popup already gone.
        auto goOn = std::move(onClosed);
        // The veil must leave the node before Remove(), or it would go too.
        LiftVeil();
        node().Remove();
        if (goOn) goOn();
    };
    After(timeClose, "gone", gone, Time::Real);
}

// The veil fades on when the popup is gone already, and hinders nobody.
void UIPopup::LiftVeil() {
    // A veil that is the popup's own node can't outlive it.
    if (!imgBlack || imgBlack.Get() == &node()) return;
    Node& veil = *imgBlack;
    veil.Add<TouchGroup>().deaf = true;
    // Under the root, it needs the popup's layer and order to stay at the same depth.
    veil.layer = node().layer, veil.order = node().order;
    veil.SetParent(TheStage().Root());
    StopTweens(veil);
    // Captures the veil and not `this`, because the popup is removed before the fade ends.
    Animate(veil).FadeAllTo(0).Over(timeFade).RealTime().Then([&veil] { veil.Remove(); });
}

bool HasPopup(std::string_view name) {
    return std::filesystem::exists(TheDevice().AssetFolder() / "templates/popups" /
                                   (std::string(name) + ".json"));
}

// Callers must expect null: a name without a template is only logged.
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
    // A closing popup no longer counts, although its node stays until `timeClose` has passed.
    for (auto* popup : TheStage().Root().GetAll<UIPopup>(false))
        if (!popup->IsClosing()) return true;
    return false;
}
