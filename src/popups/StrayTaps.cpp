#include "popups/StrayTaps.h"

#include "platform/draw/Layers.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Input.h"
#include "popups/UIPopup.h"

namespace {
constexpr const char* CoverName = "second-tap";

Task BlockTapsOnceOpen(Ref<UIPopup> screen, Ref<TouchTarget> veil, OutsideTap onOutsideTap) {
    auto isCovered = [&screen] { return !screen->IsClosing() && TopPopup() != screen.Get(); };
    const Until settled([&] {  // a finger may still be down from before
        return isCovered() || (screen->HasOpened() && TheInput().ActivePointers().empty());
    });
    co_await settled;
    veil->passesThrough = false;
    if (onOutsideTap == OutsideTap::Closes && isCovered()) screen->HidePopup();
}

// A player who is still tapping in the kitchen hasn't noticed the screen yet, so this waits for a short break.
Task EnableTapsOnceRead(Ref<UIPopup> screen, Ref<TouchGroup> panel, TapDelay delay,
                        std::function<void()> onEnabled) {
    constexpr double BreakSeconds = 0.7;
    double openingTime = 0;
    const Until isRead([&] {
        const double now = TheStage().realTime;
        if (!screen->HasOpened()) return openingTime = now, false;
        const double visibleFor = now - openingTime;
        return visibleFor > delay.maxSeconds ||
               (visibleFor > delay.minSeconds && now - TheInput().lastDownTime > BreakSeconds);
    });
    co_await isRead;
    panel->ignoresTouch = false;
    if (onEnabled) onEnabled();
}
}  // namespace

void PassTapsWhileOpening(UIPopup* popup, OutsideTap onOutsideTap) {
    Node* veil = popup ? popup->node().Find("veil") : nullptr;
    auto* target = veil ? veil->Get<TouchTarget>() : nullptr;
    if (!target || popup->HasOpened()) return;
    Node* panel = popup->node().Find("popup");
    if (panel && panel->size != Vec2{} && !panel->Get<TouchTarget>()) panel->Add<Blocker>();
    target->passesThrough = true;
    popup->Run(BlockTapsOnceOpen(popup, target, onOutsideTap));
}

void DelayTaps(UIPopup& popup, TapDelay delay, std::function<void()> onEnabled) {
    Node* panel = popup.node().Find("popup");
    if (!panel) return;
    auto& taps = panel->Add<TouchGroup>();
    taps.ignoresTouch = true;
    popup.Run(EnableTapsOnceRead(Ref<UIPopup>(popup), Ref<TouchGroup>(taps), delay, std::move(onEnabled)));
}

void SwallowSecondTap(Vec2 areaSize, float seconds) {
    Node& cover = TheStage().Root().AddChild(CoverName);
    cover.layer = Layer::Top;
    cover.position = TheInput().lastDownPosition, cover.size = areaSize;
    // If Esc closed the screen, the last tap is long past, and the cover goes away at once.
    const auto sinceFirstTap = static_cast<float>(TheStage().realTime - TheInput().lastDownTime);
    cover.Add<Blocker>().After(
        seconds - sinceFirstTap, "remove", [&cover] { cover.Remove(); }, Time::Real);
}

void AllowSecondTap() {
    while (Node* cover = TheStage().Root().Find(CoverName)) cover->Remove();
}
