#include "popups/StrayTaps.h"

#include "platform/draw/Layers.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Input.h"
#include "popups/UIPopup.h"

namespace {
constexpr const char* SecondTap = "second-tap";

Task BlockTapsOnceOpen(Ref<UIPopup> screen, Ref<TouchTarget> veil, OutsideTap onOutsideTap) {
    auto isTappedPast = [&screen] { return !screen->IsClosing() && TopPopup() != screen.Get(); };
    const Until decided([&] {  // a finger from before may still be down
        return isTappedPast() || (screen->HasArrived() && TheInput().AllDown().empty());
    });
    co_await decided;
    veil->passesThrough = false;
    if (onOutsideTap == OutsideTap::Closes && isTappedPast()) screen->HidePopup();
}

// A player who is still tapping in the kitchen hasn't noticed the screen yet.
Task HearTapsOnceRead(Ref<UIPopup> screen, Ref<TouchGroup> panel, TapDelay delay, std::function<void()> onHeard) {
    constexpr double QuietSeconds = 0.7;
    double arrived = 0;
    const Until isRead([&] {
        const double now = TheStage().realTime;
        if (!screen->HasArrived()) return arrived = now, false;
        const double visibleFor = now - arrived;
        return visibleFor > delay.maxSeconds ||
               (visibleFor > delay.minSeconds && now - TheInput().lastDown > QuietSeconds);
    });
    co_await isRead;
    panel->deaf = false;
    if (onHeard) onHeard();
}
}  // namespace

void PassTapsWhileOpening(UIPopup* popup, OutsideTap onOutsideTap) {
    Node* veil = popup ? popup->node().Find("veil") : nullptr;
    auto* target = veil ? veil->Get<TouchTarget>() : nullptr;
    if (!target || popup->HasArrived()) return;
    Node* panel = popup->node().Find("popup");
    if (panel && panel->size != Vec2{} && !panel->Get<TouchTarget>()) panel->Add<Blocker>();
    target->passesThrough = true;
    popup->Run(BlockTapsOnceOpen(popup, target, onOutsideTap));
}

void DelayTaps(UIPopup& popup, TapDelay delay, std::function<void()> onHeard) {
    Node* panel = popup.node().Find("popup");
    if (!panel) return;
    auto& taps = panel->Add<TouchGroup>();
    taps.deaf = true;
    popup.Run(HearTapsOnceRead(Ref<UIPopup>(popup), Ref<TouchGroup>(taps), delay, std::move(onHeard)));
}

void SwallowSecondTap(Vec2 around, float within) {
    Node& cover = TheStage().Root().AddChild(SecondTap);
    cover.layer = Layer::Top;
    cover.position = TheInput().lastPosition, cover.size = around;
    const auto sinceFirst = static_cast<float>(TheStage().realTime - TheInput().lastDown);  // a long time after Esc
    cover.Add<Blocker>().After(
        within - sinceFirst, "gone", [&cover] { cover.Remove(); }, Time::Real);
}

void AllowSecondTap() {
    while (Node* cover = TheStage().Root().Find(SecondTap)) cover->Remove();
}
