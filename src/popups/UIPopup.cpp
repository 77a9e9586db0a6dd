#include "popups/UIPopup.h"

#include <algorithm>
#include <filesystem>
#include <ranges>
#include <utility>
#include <vector>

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

using namespace GameSupportUI;  // timeStart (seconds to open), timeFade, timeClose, endScale

namespace {
// In drawing order: the last one is on top.
std::vector<UIPopup*> OpenPopups() {
    auto popups = TheStage().Root().GetAllActive<UIPopup>();
    std::erase_if(popups, [](UIPopup* popup) { return popup->IsClosing(); });
    std::ranges::stable_sort(popups, {}, [](UIPopup* popup) { return popup->node().order; });
    return popups;
}

void BringToTop(Node& screen) {
    screen.layer = Layer::Popup;
    screen.order = static_cast<int>(TheStage().stepCount);  // the time since the start, so the latest is on top
}

// Fades `part`, which may be the whole popup, out or in. A popup that is still opening is left alone, because its
// opening animation sets the opacity. A fade that is still running is stopped: fading out takes longer than fading
// in, so an earlier fade-out could end last and leave the part invisible.
void SetCovered(const UIPopup& popup, Node& part, bool isCovered) {
    if (!popup.HasOpened()) return;
    StopTweens(part, "covered");
    if (const float opacity = isCovered ? 0 : 1; part.opacity != opacity)
        Animate(part)
            .FadeAllTo(opacity)
            .Over(isCovered ? timeStart + timeFade : timeFade)
            .RealTime()
            .Named("covered");
}

// Fades out popups that are covered by another. A popup with a title ribbon is covered if any popup above it has a
// ribbon or tabs, because the lower ribbon would stick out behind them. So would tabs behind other tabs. Of the mini
// top bars on the remaining popups, only the topmost stays visible.
void UpdateCovered() {
    bool hasRibbonAbove = false, hasTabsAbove = false, hasBarAbove = false, isRestHidden = false;
    for (UIPopup* popup : OpenPopups() | std::views::reverse) {
        Node& screen = popup->node();
        const bool hasRibbon = screen.Find("title-ribbon"), hasTabs = screen.Find("tabs");
        const bool isCovered =
            isRestHidden || (hasRibbon && (hasRibbonAbove || hasTabsAbove)) || (hasTabs && hasTabsAbove);
        SetCovered(*popup, screen, isCovered);
        hasRibbonAbove |= hasRibbon;
        hasTabsAbove |= hasTabs;
        isRestHidden |= popup->HidesPopupsBelow();
        if (Node* bar = screen.Find("mini-top-bar"); bar && bar->IsActive()) {
            SetCovered(*popup, *bar, hasBarAbove);
            hasBarAbove |= !isCovered;
        }
    }
}
}  // namespace

void UIPopup::Fields(FieldList& f) {
    f("BG", BG);
    f("imgBlack", imgBlack);
    f.Action("HidePopup", &UIPopup::Dismiss);  // for buttons: HidePopup() with a sound
}

void UIPopup::OnCreate() {
    if (!BG) BG = node().Find("popup");
    if (!imgBlack) imgBlack = node().Find("veil");
    if (imgBlack && !imgBlack->Get<TouchTarget>()) imgBlack->Add<Blocker>();
    if (BG) panelScale = BG->scale;
    if (imgBlack) overlayOpacity = imgBlack->opacity;
}

void UIPopup::OnEnable() {
    hasOpened = isClosing = false;
    BringToTop(node());
    OnShow();
    node().opacity = 0;
    Run(PlayOpening());
}

// Loads the pictures first; otherwise the game would freeze during the opening animation.
Task UIPopup::PlayOpening() {
    constexpr double MaxLoadingSeconds = 0.4;
    const double startTime = TheStage().realTime;
    auto isReady = [this] { return TheStage().Preload(node()) >= 1; };
    // While the pictures load, all parts except the overlay are shrunk to nothing; otherwise a tap could press buttons
    // that the player can't see yet.
    std::vector<std::pair<Ref<Node>, Vec2>> partScales;
    for (Node* part : node().Children())
        if (part != imgBlack.Get()) partScales.emplace_back(part, part->scale);
    while (!isReady() && TheStage().realTime - startTime < MaxLoadingSeconds) {
        for (auto& [part, scale] : partScales)
            if (part) part->scale = {0, 0};
        co_await RealSeconds(0);  // until the next step
    }
    if (isClosing) co_return;
    for (auto& [part, scale] : partScales)
        if (part) part->scale = scale;
    if (BG && !BG->Get<EFPopupBtn>()) BG->Add<EFPopupBtn>().AnimateAllButtons();
    node().opacity = 1;  // OnEnable has set it to 0, and not every override of ShowPopup fades in
    std::function<void()> finishOpening = [this] {
        hasOpened = true;
        UpdateCovered();
        if (onOpened) onOpened();
    };
    ShowPopup(std::move(finishOpening));
}

void UIPopup::ShowPopup(std::function<void()> callBack) {
    constexpr float FadeInSeconds = 0.2f;
    UpdateCovered();
    node().opacity = 0;
    Animate(node()).FadeAllTo(1).Over(FadeInSeconds).RealTime();
    if (imgBlack) {  // continues to darken after the panel has sprung in
        imgBlack->opacity = 0;
        Animate(*imgBlack).FadeAllTo(overlayOpacity).Over(timeStart + timeFade).RealTime();
    }
    if (!callBack) callBack = [] {};
    if (!BG) return After(RealSeconds(0), "shown", std::move(callBack));
    if (Node* tabs = node().Find("tabs")) {  // they stick out from behind the panel, so they grow with it
        const Vec2 position = tabs->position, scale = tabs->scale;
        tabs->position = BG->position;
        tabs->scale = {0, 0};
        Animate(*tabs).MoveTo(position).ScaleTo(scale).Over(timeStart).Ease(Ease::OutBack).RealTime();
    }
    BG->scale = {0, 0};
    Animate(*BG).ScaleTo(panelScale).Over(timeStart).Ease(Ease::OutBack).RealTime().Then(std::move(callBack));
}

void UIPopup::HidePopup() {
    if (std::exchange(isClosing, true)) return;
    OnClose();
    UpdateCovered();
    if (BG) {
        StopTweens(*BG);
        Animate(*BG).ScaleTo(panelScale * endScale).Over(timeClose).RealTime();
    }
    for (Node* part : node().Children())
        if (part != imgBlack.Get()) Animate(*part).FadeAllTo(0).Over(timeClose).RealTime();
    After(RealSeconds(timeClose), "finish closing", [this] { FinishClosing(); });
}

void UIPopup::Dismiss() {
    if (!isClosing) {
        AudioManage::PlayLvClose();
        SwallowSecondTap(/*areaSize=*/{120, 120}, /*seconds=*/0.4f);
    }
    HidePopup();
}

void UIPopup::FinishClosing() {
    auto callback = std::move(onClosed);
    FadeOutOverlay();
    node().Remove();
    Ref<UIPopup> top(TopPopup());
    if (callback) callback();
    if (top && top.Get() == TopPopup()) top->OnUncovered();  // not if the callback opened another popup
}

// The overlay outlives the popup for a moment and no longer blocks taps.
void UIPopup::FadeOutOverlay() {
    const bool isOwnNode = imgBlack.Get() == &node();  // removed with the popup, so it can't fade out afterwards
    if (!imgBlack || isOwnNode) return;
    Node& overlay = *imgBlack;
    overlay.Add<TouchGroup>().ignoresTouch = true;
    overlay.layer = node().layer;
    overlay.order = node().order;
    overlay.SetParent(TheStage().Root());
    StopTweens(overlay);
    Animate(overlay).FadeAllTo(0).Over(timeFade).RealTime().Then([&overlay] { overlay.Remove(); });
}

bool IsKnownPopup(std::string_view name) {
    auto folder = TheDevice().AssetFolder() / "templates/popups";
    if (std::filesystem::exists(folder / (std::string(name) + ".json"))) return true;
    std::vector<std::string> names;
    for (auto& file : std::filesystem::directory_iterator(folder)) names.push_back(file.path().stem());
    LogError("there is no screen " + std::string(name) + SpellingHint(name, names));
    return false;
}

UIPopup* OpenPopup(std::string_view name) {
    if (!IsKnownPopup(name)) return nullptr;
    SwallowSecondTap(/*areaSize=*/{120, 120});  // it could press a button of the popup, even one that pays
    for (UIPopup* open : TheStage().Root().GetAllActive<UIPopup>())
        if (open->templateName == name && !open->isClosing) {
            BringToTop(open->node());
            UpdateCovered();
            return open;
        }
    Node& screen = TheStage().Spawn("popups/" + std::string(name), TheStage().Root());
    BringToTop(screen);  // a UIPopup does this itself, but "goal" isn't one
    auto* popup = screen.Get<UIPopup>();
    if (popup) popup->templateName = name;
    return popup;
}

UIPopup* TopPopup() {
    auto open = OpenPopups();
    return open.empty() ? nullptr : open.back();
}

bool IsAnyPopupOpen() { return TopPopup() != nullptr; }
