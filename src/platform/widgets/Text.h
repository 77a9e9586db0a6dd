// A line or paragraph of words. `term` is looked up in the texts of the player's language, `text` stands as it is.
// The middle of its capital letters lies on the node's place, or in the middle of a node with a size.
// Marks inside: <b>, <color=#rrggbb>, <size=30>; a "<" that opens no mark is a "<".
#pragma once
#include <string>
#include <vector>

#include "platform/draw/Texture.h"
#include "platform/scene/Component.h"
#include "platform/text/TextPicture.h"

class Text : public Component {
  public:
    std::string term;
    std::string text;  // what shows without a term; in a scene file a sample for the designer if there is one
    float fontSize = 24;        // canvas units
    bool heavy = true;          // 800 for titles and numbers, 700 for texts
    Color outline{0, 0, 0, 0};  // drawn with its shadow as the style guide tells; none while transparent
    Align align = Align::Centre;
    float width = 0;     // breaks lines beyond it; 0: one line
    int lines = 0;       // what needs more of them uses all of the node's size
    float smallest = 0;  // shrinks down to this size to fit width and height; 0: never
    float lineHeight = 1.15f;
    int visible = -1;  // how many signs show, for typing; -1 all

    void Say(std::string words);                                                      // as they are
    void SayTerm(std::string_view newTerm, std::vector<std::string> newValues = {});  // {0}, {1} ... become the values
    std::string Words() const;                               // in the player's language, with their marks
    std::string Shown() const;                               // the words on the screen, without marks
    bool IsSample() const { return !told && term.empty(); }  // nobody has said anything yet
    int SignCount() const;                                   // whole characters, not bytes
    float SizeShown() const;                                 // `fontSize`, or less if the words have shrunk

    void Fields(FieldList& f) override;
    void Draw(Painter& painter) override;
    bool Bounds(Rect& bounds) const override;

  private:
    const TextLayout& Layout() const;
    Vec2 Middle() const;  // where the origin of the layout lies on the node

    std::vector<std::string> values;
    bool told = false;

    struct Made {  // what was drawn last, and from what
        std::string words;
        TextShape style;
        int language = -1;
        TextLayout layout;
        TextInk ink;
        float pixelsPerUnit = 0, seenAt = 0;  // as painted, and in the frame before
        Texture texture;
        Rect into;
    };
    mutable Made made;
};
