#include "popups/StrayTaps.h"

#include <utility>

#include "app/ProcessLoading.h"
#include "platform/draw/Layers.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Input.h"
#include "popups/UIPopup.h"

namespace {
constexpr const char* CoverName = "second-tap";  // the node that blocks the second of two quick taps

Task BlockTapsAfterOpening(Ref<UIPopup> popup, Ref<TouchTarget> overlay, OutsideTap onOutsideTap,
                           std::function<void()> onSeen) {
    // Whether a tap has opened another popup on top.
    auto isCovered = [&popup] { return !popup->IsClosing() && TopPopup() != popup.Get(); };
    const Until isSettled([&] {  // a finger that was down before must be lifted first
        return popup->IsClosing() || isCovered() || (popup->HasOpened() && !TheInput().IsDown());
    });
    co_await isSettled;
    overlay->passesThrough = false;
    // The popup's own button can have opened the other one, such as "Loading …" before an ad.
    const TouchTarget* touched = TheInput().lastDownTarget.Get();
    const bool isOutsideTap =
        !touched || touched == overlay.Get() || touched->node().GetInParents<UIPopup>() != popup.Get();
    if (isOutsideTap && isCovered()) {
        if (onOutsideTap == OutsideTap::Closes) popup->HidePopup();
    } else if (onSeen && !ProcessLoading::IsLoading()) {  // the tap may also have led to another scene
        onSeen();
    }
}

// A player who is still tapping in the kitchen hasn't noticed the popup yet, so this waits for a short break.
Task EnableTapsAfterDelay(Ref<UIPopup> popup, std::vector<Ref<TouchGroup>> parts, TapDelay delay,
                          std::function<void()> onEnabled) {
    constexpr double BreakSeconds = 0.7;
    double openedTime = 0;  // when the opening animation ended
    const Until isDelayOver([&] {
        const double now = TheStage().realTime;
        if (!popup->HasOpened()) {
            openedTime = now;
            return false;
        }
        const double openSeconds = now - openedTime;
        return openSeconds > delay.maxSeconds ||
               (openSeconds > delay.minSeconds && now - TheInput().lastDownTime > BreakSeconds);
    });
    co_await isDelayOver;
    for (auto& part : parts) part->ignoresTouch = false;
    if (onEnabled) onEnabled();
}
}  // namespace

void PassTapsWhileOpening(UIPopup* popup, OutsideTap onOutsideTap, std::function<void()> onSeen) {
    Node* overlayNode = popup ? popup->node().Find("veil") : nullptr;
    auto* overlay = overlayNode ? overlayNode->Get<TouchTarget>() : nullptr;
    if (!overlay || popup->HasOpened()) return;
    Node* panel = popup->node().Find("popup");
    // The panel must block taps itself while the overlay lets them through. A Blocker without a size would block the
    // whole screen.
    if (panel && panel->size != Vec2{} && !panel->Get<TouchTarget>()) panel->Add<Blocker>();
    overlay->passesThrough = true;
    popup->Run(BlockTapsAfterOpening(popup, overlay, onOutsideTap, std::move(onSeen)));
}

void DelayTaps(UIPopup& popup, TapDelay delay, std::function<void()> onEnabled) {
    std::vector<Ref<TouchGroup>> parts;
    for (std::string_view name : delay.parts) {
        Node* part = popup.node().Find(name);
        if (!part) continue;
        auto& touches = part->Add<TouchGroup>();
        touches.ignoresTouch = true;
        parts.emplace_back(touches);
    }
    if (parts.empty()) return;
    popup.Run(EnableTapsAfterDelay(Ref<UIPopup>(popup), std::move(parts), delay, std::move(onEnabled)));
}

void SwallowSecondTap(Vec2 areaSize, float seconds) {
    // The last tap may be long past: Esc can close a popup, too, and some popups open by themselves.
    const auto sinceFirstTap = static_cast<float>(TheStage().realTime - TheInput().lastDownTime);
    if (sinceFirstTap >= seconds) return;
    Node& cover = TheStage().Root().AddChild(CoverName);
    cover.layer = Layer::Top;
    cover.position = TheInput().lastDownPosition;
    cover.size = areaSize;
    cover.Add<Blocker>().After(RealSeconds(seconds - sinceFirstTap), "remove", [&cover] { cover.Remove(); });
}

void AllowSecondTap() {
    while (Node* cover = TheStage().Root().Find(CoverName)) cover->Remove();
}
