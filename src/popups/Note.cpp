#include "popups/Note.h"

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
    constexpr float TailLeft = 66, Away = 42, RoomAbove = 270;
    constexpr size_t OneLine = 24;
    EndNote(on);
    Node& note = TheStage().Spawn("map/note", LiesOn(on));
    Rect bounds = on.Bounds();
    Vec2 low = on.ToCanvas() * bounds.at, high = on.ToCanvas() * (bounds.at + bounds.size);
    bool below = high.y > RoomAbove;
    note.SetPlaceOnCanvas(
        {std::clamp((low.x + high.x) / 2 + TailLeft, -500.0f, 500.0f), below ? low.y - Away : high.y + Away});
    Node &bubble = *note.Find("bubble"), &text = *note.Find("words");
    if (below) bubble.scale.y = text.scale.y = -1;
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
