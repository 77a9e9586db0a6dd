#include "popups/UIPopup.h"

#include <filesystem>
#include <ranges>

#include "app/AudioManage.h"
#include "platform/base/Log.h"
#include "platform/base/Names.h"
#include "platform/device/Device.h"
#include "platform/draw/Layers.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/TouchTarget.h"
#include "popups/EFPopupBtn.h"
#include "popups/StrayTaps.h"
#include "state/GameSupportUI.h"

REGISTER_COMPONENT(UIPopup);

using namespace GameSupportUI;

namespace {
// In drawing order: the last one is on top.
std::vector<UIPopup*> OpenPopups() {
    auto all = TheStage().Root().GetAll<UIPopup>(false);
    std::erase_if(all, [](UIPopup* one) { return one->IsClosing(); });
    std::ranges::stable_sort(all, {}, [](UIPopup* one) { return one->node().order; });
    return all;
}

void BringToTop(Node& screen) {
    screen.layer = Layer::Popup;
    screen.order = static_cast<int>(TheStage().steps);
}

// Leaves a screen that is still opening alone, because it has its own animation. Stops the last fade first: fading out takes
// longer than fading in, so an older fade-out would win.
void Cover(const UIPopup& screen, Node& part, bool covered) {
    if (!screen.HasArrived()) return;
    StopTweens(part, "covered");
    if (const float opacity = covered ? 0 : 1; part.opacity != opacity)
        Animate(part)
            .FadeAllTo(opacity)
            .Over(covered ? timeStart + timeFade : timeFade)
            .RealTime()
            .Named("covered");
}

// Hides every screen with a ribbon that lies below another ribbon or below tabs, because its own would stick out behind them.
// Where a screen stays visible, hides its wallet if another one lies above it.
void UpdateCovered() {
    bool ribbonAbove = false, walletAbove = false, hidesRest = false;
    for (UIPopup* popup : OpenPopups() | std::views::reverse) {
        Node& screen = popup->node();
        const bool hasRibbon = screen.Find("title-ribbon");
        const bool isCovered = hidesRest || (ribbonAbove && hasRibbon);
        Cover(*popup, screen, isCovered);
        ribbonAbove |= hasRibbon || screen.Find("tabs"), hidesRest |= popup->HidesPopupsBelow();
        if (Node* bar = screen.Find("mini-top-bar"); bar && bar->IsActive())
            Cover(*popup, *bar, walletAbove), walletAbove |= !isCovered;
    }
}
}  // namespace

void UIPopup::Fields(FieldList& f) {
    f("BG", BG);
    f("imgBlack", imgBlack);
    f.Action("HidePopup", &UIPopup::Dismiss);
}

void UIPopup::OnCreate() {
    if (!BG) BG = node().Find("popup");
    if (!imgBlack) imgBlack = node().Find("veil");
    if (imgBlack && !imgBlack->Get<TouchTarget>())
        imgBlack->Add<Blocker>();  // blocks taps on what lies below
    if (BG) restScale = BG->scale;
    if (imgBlack) dark = imgBlack->opacity;
}

void UIPopup::OnEnable() {
    arrived = closing = false;
    BringToTop(node());
    OnShow();
    node().opacity = 0;
    Run(Arrive());
}

// Loads the pictures first; otherwise the game would freeze during the opening animation.
Task UIPopup::Arrive() {
    constexpr double MaxWait = 0.4;
    const double began = TheStage().realTime;
    auto isReady = [this] { return TheStage().Prepare(node()) >= 1; };
    std::vector<std::pair<Ref<Node>, Vec2>> hidden;  // shrunk to nothing, or the second of two quick taps would press them
    for (Node* part : node().Children())
        if (part != imgBlack.Get()) hidden.emplace_back(part, part->scale);
    while (!isReady() && TheStage().realTime - began < MaxWait) {
        for (auto& [part, size] : hidden)
            if (part) part->scale = {0, 0};
        co_await RealSeconds(0);
    }
    if (closing) co_return;
    for (auto& [part, size] : hidden)
        if (part) part->scale = size;
    if (BG && !BG->Get<EFPopupBtn>()) BG->Add<EFPopupBtn>().BringInButtons();
    node().opacity = 1;  // hidden only until now; from here on ShowPopup animates it
    UpdateCovered();
    std::function<void()> onArrived = [this] {
        arrived = true;
        UpdateCovered();
        if (onShown) onShown();
    };
    ShowPopup(std::move(onArrived));
}

void UIPopup::ShowPopup(std::function<void()> callBack) {
    constexpr float FadeInSeconds = 0.2f;  // for whatever is beside the panel
    node().opacity = 0;
    Animate(node()).FadeAllTo(1).Over(FadeInSeconds).RealTime();
    if (imgBlack) {  // it goes on darkening after the panel has arrived
        imgBlack->opacity = 0;
        Animate(*imgBlack).FadeAllTo(dark).Over(timeStart + timeFade).RealTime();
    }
    if (!callBack) callBack = [] {};
    if (!BG) return After(0, "shown", std::move(callBack), Time::Real);
    BG->scale = {0, 0};
    Animate(*BG).ScaleTo(restScale).Over(timeStart).Ease(Ease::OutBack).RealTime().Then(std::move(callBack));
}

void UIPopup::HidePopup() {
    if (std::exchange(closing, true)) return;
    OnClose();
    UpdateCovered();
    if (BG) {
        StopTweens(*BG);
        Animate(*BG).ScaleTo(restScale * endScale).Over(timeClose).RealTime();
    }
    for (Node* part : node().Children())
        if (part != imgBlack.Get()) Animate(*part).FadeAllTo(0).Over(timeClose).RealTime();
    After(
        timeClose, "gone", [this] { Go(); }, Time::Real);
}

void UIPopup::Dismiss() {
    if (!closing) AudioManage::PlayLvClose(), SwallowSecondTap({120, 120}, 0.4f);
    HidePopup();
}

void UIPopup::Go() {
    auto callback = std::move(onClosed);
    LiftVeil();
    node().Remove();
    Ref<UIPopup> below(TopPopup());
    if (callback) callback();
    if (below && below.Get() == TopPopup()) below->OnUncovered();
}

// Lets the veil fade out after the popup has gone, without blocking taps.
void UIPopup::LiftVeil() {
    if (!imgBlack || imgBlack.Get() == &node()) return;
    Node& veil = *imgBlack;
    veil.Add<TouchGroup>().deaf = true;
    veil.layer = node().layer, veil.order = node().order;
    veil.SetParent(TheStage().Root());
    StopTweens(veil);
    Animate(veil).FadeAllTo(0).Over(timeFade).RealTime().Then([&veil] { veil.Remove(); });
}

bool HasPopup(std::string_view name) {
    auto folder = TheDevice().AssetFolder() / "templates/popups";
    if (std::filesystem::exists(folder / (std::string(name) + ".json"))) return true;
    std::vector<std::string> names;
    for (auto& file : std::filesystem::directory_iterator(folder)) names.push_back(file.path().stem());
    LogError("there is no screen " + std::string(name) + Hint(name, names));
    return false;
}

UIPopup* OpenPopup(std::string_view name) {
    if (!HasPopup(name)) return nullptr;
    for (UIPopup* open : TheStage().Root().GetAll<UIPopup>(false))
        if (open->openedAs == name && !open->closing) return BringToTop(open->node()), UpdateCovered(), open;
    Node& screen = TheStage().Spawn("popups/" + std::string(name), TheStage().Root());
    BringToTop(screen);  // needed for the goal of a level, which is no UIPopup
    auto* popup = screen.Get<UIPopup>();
    if (popup) popup->openedAs = name;
    return popup;
}

UIPopup* TopPopup() {
    auto open = OpenPopups();
    return open.empty() ? nullptr : open.back();
}

bool IsAnyPopupOpen() { return TopPopup() != nullptr; }
