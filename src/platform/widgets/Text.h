// Shows a line or paragraph: the translation of `textKey` or, if that is empty, `text` as it is. It is placed in
// the node's area or, if the node has no size, at its position. Vertically, it is centred on its capital
// letters. Markup.h lists the tags that texts may contain.
#pragma once
#include <string>
#include <vector>

#include "platform/draw/Texture.h"
#include "platform/scene/Component.h"
#include "platform/text/TextPicture.h"

class Text : public Component {
  public:
    std::string textKey;
    std::string text;           // in a scene file, this is often a sample that the game replaces
    float fontSize = 24;        // canvas units
    bool heavy = true;          // weight 800, for titles and numbers; otherwise 700
    Color outline{0, 0, 0, 0};  // comes with a shadow; transparent: neither
    Align align = Align::Centre;
    // On a node without a size, the text wraps at `preferredWidth` or, if that is 0, not at all. On a node with a
    // size, it wraps at `preferredWidth` if it then has at most `preferredLines` lines, otherwise at the node's
    // width.
    float preferredWidth = 0;
    int preferredLines = 0;
    float minFontSize = 0;       // the font may shrink to this size so that the text fits the node; 0: never
    float lineHeight = 1.15f;    // relative to the font size
    int visibleCharacters = -1;  // number of visible characters, for typing effects; -1: all

    void SetText(std::string newText);  // not translated
    void SetTextKey(std::string_view newTextKey,
                    std::vector<std::string> newValues = {});  // {0}, {1} ... become the values
    std::string CurrentText() const;                           // the translation or `text`, with markup
    std::string PlainText() const;                             // the same without markup
    // Whether this still shows `text` from the scene file. Tests use it to find samples that were never replaced.
    bool ShowsSampleText() const { return !wasSet && textKey.empty(); }
    float ShownFontSize() const;  // of the smallest letters: below `fontSize` if the text had to shrink

    void Fields(FieldList& f) override;
    void Draw(Painter& painter) override;
    bool Bounds(Rect& bounds) const override;

  private:
    const TextLayout& Layout() const;
    Vec2 LayoutOrigin() const;  // position of the layout's origin on the node

    std::vector<std::string> values;  // for the placeholders {0}, {1} ...
    bool wasSet = false;              // SetText was called

    struct RenderCache {  // the last layout and texture, and what they were made from
        std::string text;
        TextFormat format;
        int translationsVersion = -1;
        TextLayout layout;
        TextAppearance appearance;
        float pixelsPerUnit = 0;   // resolution of the texture
        float lastDrawnScale = 0;  // pixels per unit in the last frame
        Texture texture;
        Rect destination;
    };
    mutable RenderCache cache;
};
