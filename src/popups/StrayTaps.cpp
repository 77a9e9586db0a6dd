#include "popups/StrayTaps.h"

#include "platform/draw/Layers.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Input.h"
#include "popups/UIPopup.h"

namespace {
constexpr const char* SecondTap = "second-tap";

Task BlockOnceItIsThere(Ref<UIPopup> screen, Ref<Touch> veil, TappedPast then) {
    auto isTappedPast = [&screen] { return !screen->IsClosing() && TopPopup() != screen.Get(); };
    const Until decided([&] {  // a finger from before may still be down
        return isTappedPast() || (screen->HasArrived() && TheInput().AllDown().empty());
    });
    co_await decided;
    veil->passesThrough = false;
    if (then == TappedPast::Goes && isTappedPast()) screen->HidePopup();
}

// A player who is still tapping in the kitchen hasn't noticed the screen yet.
Task HearOnceItIsSeen(Ref<UIPopup> screen, Ref<TouchGroup> panel, Hearing hearing, std::function<void()> begins) {
    constexpr double Pause = 0.7;
    double arrived = 0;
    const Until isRead([&] {
        const double now = TheStage().realTime;
        if (!screen->HasArrived()) return arrived = now, false;
        const double seen = now - arrived;
        return seen > hearing.atMost || (seen > hearing.soonest && now - TheInput().lastDown > Pause);
    });
    co_await isRead;
    panel->deaf = false;
    if (begins) begins();
}
}  // namespace

void LetTapsPass(UIPopup* unasked, TappedPast then) {
    Node* veil = unasked ? unasked->node().Find("veil") : nullptr;
    auto* its = veil ? veil->Get<Touch>() : nullptr;
    if (!its || unasked->HasArrived()) return;
    Node* panel = unasked->node().Find("popup");
    if (panel && panel->size != Vec2{} && !panel->Get<Touch>()) panel->Add<Blocker>();
    its->passesThrough = true;
    unasked->Run(BlockOnceItIsThere(unasked, its, then));
}

void HearTapsLater(UIPopup& unasked, Hearing hearing, std::function<void()> begins) {
    Node* panel = unasked.node().Find("popup");
    if (!panel) return;
    auto& taps = panel->Add<TouchGroup>();
    taps.deaf = true;
    unasked.Run(HearOnceItIsSeen(Ref<UIPopup>(unasked), Ref<TouchGroup>(taps), hearing, std::move(begins)));
}

void SwallowSecondTap(Vec2 around, float within) {
    Node& cover = TheStage().Root().AddChild(SecondTap);
    cover.layer = Layer::Top;
    cover.at = TheInput().lastPlace, cover.size = around;
    const auto sinceFirst = static_cast<float>(TheStage().realTime - TheInput().lastDown);  // a long time after Esc
    cover.Add<Blocker>().After(
        within - sinceFirst, "gone", [&cover] { cover.Remove(); }, Time::Real);
}

void HearSecondTap() {
    while (Node* cover = TheStage().Root().Find(SecondTap)) cover->Remove();
}
