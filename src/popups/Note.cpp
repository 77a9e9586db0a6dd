#include "popups/Note.h"

#include "platform/device/Device.h"
#include "platform/scene/Stage.h"
#include "platform/text/Language.h"
#include "platform/widgets/Text.h"
#include "popups/UIPopup.h"
#include "state/Restaurants.h"
#include "ui_fx/RiseAndGo.h"

namespace {
Node& LiesOn(const Node& on) {
    auto* screen = on.GetInParents<UIPopup>();  // it goes with it
    return screen ? screen->node() : TheStage().Root();
}

// A banner without a veil lies beside it.
bool IsCovered(const Node& note) {
    const UIPopup* top = TopPopup();
    return top && top != note.GetInParents<UIPopup>() && top->node().Find("veil");
}
}  // namespace

// Above what was tapped, its tail on it; at the upper edge of the screen below it, upside down. A new one takes the place of
// the last.
Node& ShowNote(const std::string& words, Node& on) {
    constexpr float TailLeft = 66, HalfABubble = 140, Away = 42, RoomAbove = 270;
    constexpr size_t OneLine = 24;
    EndNote(on);
    Node& note = TheStage().Spawn("map/note", LiesOn(on));
    Rect bounds = on.Bounds();
    Vec2 low = on.ToCanvas() * bounds.at, high = on.ToCanvas() * (bounds.at + bounds.size);
    bool below = high.y > RoomAbove;
    const float middle = (low.x + high.x) / 2, most = TheDevice().canvas.x / 2 - HalfABubble;
    const bool leftwards = middle + TailLeft > most;  // else it would leave the screen, or its tail what it is about
    note.SetPlaceOnCanvas({std::clamp(middle + (leftwards ? -TailLeft : TailLeft), -most, most),
                           below ? low.y - Away : high.y + Away});
    Node &bubble = *note.Find("bubble"), &text = *note.Find("words");
    if (below) bubble.scale.y = text.scale.y = -1;
    if (leftwards) bubble.scale.x = text.scale.x = -1;
    text.Get<Text>()->Say(words);
    auto& life = *note.Get<RiseAndGo>();
    life.Every(
        0.1f, "stays",
        [&note, on = Ref(&on)] {
            if (!on || !on->IsActive() || IsCovered(note)) note.Remove();
        },
        Time::Real);
    float& seconds = life.seconds;
    if (IsPlayerOnMap()) seconds = 7;                 // nothing hurries there
    else if (words.size() > OneLine) seconds = 3.2f;  // it takes longer to read
    return note;
}

void EndNote(const Node& on) {
    if (Node* last = LiesOn(on).Find("note")) last->Remove();
}

void ShowSoon(Node& on) { ShowNote(Translate("ComingSoonTitle"), on); }
