#include "ui_fx/Note.h"

#include "platform/scene/Stage.h"
#include "platform/text/Language.h"
#include "platform/widgets/Text.h"
#include "ui_fx/RiseAndGo.h"
#include "ui_fx/UIPopup.h"

// Above what was tapped, its tail on it; at the upper edge of the screen below it, upside down. A new one takes the place of
// the last.
Node& ShowNote(const std::string& words, const Node& on) {
    constexpr float TailLeft = 66, Away = 42, RoomAbove = 270;
    constexpr size_t OneLine = 24;
    auto* screen = on.GetInParents<UIPopup>();  // it goes with it
    Node& lies = screen ? screen->node() : TheStage().Root();
    if (Node* last = lies.Find("note")) last->Remove();
    Node& note = TheStage().Spawn("map/note", lies);
    Rect bounds = on.Bounds();
    Vec2 low = on.ToCanvas() * bounds.at, high = on.ToCanvas() * (bounds.at + bounds.size);
    bool below = high.y > RoomAbove;
    note.SetPlaceOnCanvas(
        {std::clamp((low.x + high.x) / 2 + TailLeft, -500.0f, 500.0f), below ? low.y - Away : high.y + Away});
    Node &bubble = *note.Find("bubble"), &text = *note.Find("words");
    if (below) bubble.scale.y = text.scale.y = -1;
    text.Get<Text>()->Say(words);
    float& seconds = note.Get<RiseAndGo>()->seconds;
    if (TheStage().SceneName().starts_with("Map")) seconds = 7;  // nothing hurries there
    else if (words.size() > OneLine) seconds = 3.2f;             // it takes longer to read
    return note;
}

void ShowSoon(const Node& on) { ShowNote(Translate("ComingSoonTitle"), on); }
