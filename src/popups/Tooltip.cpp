#include "popups/Tooltip.h"

#include <algorithm>

#include "platform/device/Device.h"
#include "platform/scene/Stage.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Text.h"
#include "popups/Parts.h"
#include "popups/UIPopup.h"
#include "state/Restaurants.h"
#include "ui_fx/FloatingNotice.h"

namespace {
// Returns the popup that contains the target, or else the root of the scene. The tooltip becomes its child, and so
// closes with it.
Node& ScreenOf(const Node& target) {
    auto* screen = target.GetInParents<UIPopup>();
    return screen ? screen->node() : TheStage().Root();
}

// Popups without an overlay ("veil") don't count, because some of them cover only a strip of the screen.
bool IsCovered(const Node& tooltip) {
    const UIPopup* top = TopPopup();
    return top && top != tooltip.GetInParents<UIPopup>() && top->node().Find("veil");
}
}  // namespace

// The tooltip appears above its target or, near the upper edge of the screen, flipped below it. Its tail
// points at the target.
Node& ShowTooltip(const std::string& text, Node& target) {
    // TailOffset: from the tip of the tail, which points at the middle of the target, to the middle of the bubble.
    // MaxTop: a target that reaches higher than this has its tooltip below it.
    constexpr float TailOffset = 108, HalfWidth = 140, Distance = 50, MaxTop = 270;
    constexpr size_t MaxShortTextBytes = 24;
    constexpr float SecondsOnMap = 7, SecondsForLongText = 3.2f;  // the player has more time on a map
    HideTooltip(target);
    Node& tooltip = TheStage().Spawn("map/note", ScreenOf(target));
    Rect bounds = target.Bounds();
    Vec2 bottomLeft = target.ToCanvas() * bounds.origin,
         topRight = target.ToCanvas() * (bounds.origin + bounds.size);
    bool isBelowTarget = topRight.y > MaxTop;
    const float middle = (bottomLeft.x + topRight.x) / 2, maxX = TheDevice().canvasSize.x / 2 - HalfWidth;
    const bool isLeftOfTarget = middle + TailOffset > maxX;  // to the right of the target there is no space
    tooltip.SetCanvasPosition({std::clamp(middle + (isLeftOfTarget ? -TailOffset : TailOffset), -maxX, maxX),
                               isBelowTarget ? bottomLeft.y - Distance : topRight.y + Distance});
    auto& notice = *tooltip.Get<FloatingNotice>();  // fades the tooltip out and removes it
    Node &bubble = Part(notice, "bubble"), &label = Part(notice, "words");
    // The label is a child of the bubble, so it is mirrored twice and stays readable.
    if (isBelowTarget) bubble.scale.y = label.scale.y = -1;
    if (isLeftOfTarget) bubble.scale.x = label.scale.x = -1;
    label.Get<Text>()->SetText(text);
    notice.Every(RealSeconds(0.1f), "check target", [&tooltip, target = Ref(&target)] {
        if (!target || !target->IsActive() || IsCovered(tooltip)) tooltip.Remove();
    });
    // Short texts outside the maps keep the default time of the template.
    if (IsPlayerOnMap()) notice.seconds = SecondsOnMap;
    else if (text.size() > MaxShortTextBytes) notice.seconds = SecondsForLongText;
    return tooltip;
}

// A screen has at most one tooltip, so this may be the tooltip of another target.
void HideTooltip(const Node& target) {
    if (Node* tooltip = ScreenOf(target).Find("note")) tooltip->Remove();
}

void ShowComingSoon(Node& target) { ShowTooltip(Translate("ComingSoonTitle"), target); }
