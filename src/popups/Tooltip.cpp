#include "popups/Tooltip.h"

#include "platform/device/Device.h"
#include "platform/scene/Stage.h"
#include "platform/text/Language.h"
#include "platform/widgets/Text.h"
#include "popups/UIPopup.h"
#include "state/Restaurants.h"
#include "ui_fx/RiseAndGo.h"

namespace {
Node& ScreenOf(const Node& on) {
    auto* screen = on.GetInParents<UIPopup>();  // the note closes with this screen
    return screen ? screen->node() : TheStage().Root();
}

// A banner has no veil and doesn't cover the note.
bool IsCovered(const Node& note) {
    const UIPopup* top = TopPopup();
    return top && top != note.GetInParents<UIPopup>() && top->node().Find("veil");
}
}  // namespace

// Places the note above the tapped node, or flipped below it near the upper edge of the screen, with the tail pointing at the
// node. Replaces the previous note.
Node& ShowTooltip(const std::string& words, Node& on) {
    constexpr float TailLeft = 66, HalfBubble = 140, Distance = 42, MaxTop = 270;
    constexpr size_t MaxLineLength = 24;
    HideTooltip(on);
    Node& note = TheStage().Spawn("map/note", ScreenOf(on));
    Rect bounds = on.Bounds();
    Vec2 bottomLeft = on.ToCanvas() * bounds.origin, topRight = on.ToCanvas() * (bounds.origin + bounds.size);
    bool below = topRight.y > MaxTop;
    const float middle = (bottomLeft.x + topRight.x) / 2, maxX = TheDevice().canvas.x / 2 - HalfBubble;
    const bool leftwards = middle + TailLeft > maxX;  // else the note would leave the screen, or its tail the node
    note.SetCanvasPosition({std::clamp(middle + (leftwards ? -TailLeft : TailLeft), -maxX, maxX),
                            below ? bottomLeft.y - Distance : topRight.y + Distance});
    Node &bubble = *note.Find("bubble"), &text = *note.Find("words");
    if (below) bubble.scale.y = text.scale.y = -1;
    if (leftwards) bubble.scale.x = text.scale.x = -1;
    text.Get<Text>()->SetText(words);
    auto& rise = *note.Get<RiseAndGo>();
    rise.Every(
        0.1f, "stays",
        [&note, on = Ref(&on)] {
            if (!on || !on->IsActive() || IsCovered(note)) note.Remove();
        },
        Time::Real);
    float& seconds = rise.seconds;
    if (IsPlayerOnMap()) seconds = 7;                       // the player has time there
    else if (words.size() > MaxLineLength) seconds = 3.2f;  // longer texts take longer to read
    return note;
}

void HideTooltip(const Node& on) {
    if (Node* last = ScreenOf(on).Find("note")) last->Remove();
}

void ShowComingSoon(Node& on) { ShowTooltip(Translate("ComingSoonTitle"), on); }
