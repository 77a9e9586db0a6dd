// A line or paragraph of text. `textKey` is translated into the player's language; `text` is shown as it is. The
// middle of the capital letters is at the node's position, or in the middle of a node with a size.
// Markup: <b>, <color=#rrggbb>, <size=30>. Any other "<" is plain text.
#pragma once
#include <string>
#include <vector>

#include "platform/draw/Texture.h"
#include "platform/scene/Component.h"
#include "platform/text/TextPicture.h"

class Text : public Component {
  public:
    std::string textKey;
    std::string text;     // shown if there is no text key; in a scene file it is a sample for the designer
    float fontSize = 24;  // canvas units
    bool heavy = true;    // weight 800, for titles and numbers; otherwise 700
    Color outline{0, 0, 0, 0};  // with a shadow, as in the style guide; none if transparent
    Align align = Align::Centre;
    float width = 0;     // wraps lines at this width; 0: one line
    int lines = 0;       // a text that needs more lines than this uses the node's whole size
    float smallest = 0;  // the text may shrink to this size to fit; 0: never
    float lineHeight = 1.15f;
    int visible = -1;  // number of characters that are visible, for typing effects; -1: all

    void SetText(std::string words);  // shown as they are
    void SetTextKey(std::string_view newTextKey,
                    std::vector<std::string> newValues = {});     // {0}, {1} ... become the values
    std::string Words() const;                                    // in the player's language, with markup
    std::string VisibleText() const;                              // the same without markup
    bool IsSample() const { return !wasSet && textKey.empty(); }  // still the sample of the scene file
    int CharacterCount() const;                                   // whole characters, not bytes
    float ShownFontSize() const;  // `fontSize`, or less if the text had to shrink

    void Fields(FieldList& f) override;
    void Draw(Painter& painter) override;
    bool Bounds(Rect& bounds) const override;

  private:
    const TextLayout& Layout() const;
    Vec2 LayoutOrigin() const;  // position of the layout's origin on the node

    std::vector<std::string> values;
    bool wasSet = false;

    struct RenderCache {  // the last texture, and what it was made from
        std::string text;
        TextFormat format;
        int language = -1;
        TextLayout layout;
        TextInk ink;
        float pixelsPerUnit = 0, lastDrawnScale = 0;  // of the texture, and in the last frame
        Texture texture;
        Rect destination;
    };
    mutable RenderCache cache;
};
