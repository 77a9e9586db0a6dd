// Lays out a text with markup (see Markup.h): chooses the fonts, breaks the text into lines and, if
// TextFormat::minSize allows it, shrinks the text to fit.
#pragma once
#include <string>
#include <vector>

#include "platform/base/Color.h"
#include "platform/base/Vec2.h"

enum class Align { Left, Centre, Right };
inline float AlignFactor(Align align) { return static_cast<float>(align) / 2; }  // 0 to 1, from the left

struct TextFormat {            // sizes are in canvas units
    float size = 24;           // of the font
    float minSize = 0;         // the font may shrink to this size so that the text fits; 0: never shrinks
    float lineHeight = 1.15f;  // relative to the font size
    Vec2 maxBounds{};          // the text wraps and shrinks to fit into this size; 0: unlimited
    float preferredWidth = 0;  // the text wraps at about this width if it then fits into `preferredLines` lines
    int preferredLines = 0;
    Align align = Align::Centre;
    bool isExtraBold = true;  // uses the bolder font if the writing system has two, see Fonts::FaceFor
    friend bool operator==(const TextFormat&, const TextFormat&) = default;
};

struct TextRun {  // a part of a line with one font, size and colour
    std::string text;
    int face = 0;    // number of the font file, see Fonts.h
    float size = 0;  // of the font, after shrinking
    Color colour;
    bool hasOwnColour = false;  // `colour` is set by markup; otherwise the run has the colour of the whole text
    float x = 0, width = 0;     // x from the start of the line
};

struct TextLayout {
    struct Line {
        std::vector<TextRun> runs;
        float width = 0;
        Vec2 position;  // of its left end, halfway up the capital letters
    };
    std::vector<Line> lines;
    // Relative to the text's origin, as are the positions of the lines. The origin is halfway up the text: at its
    // left end, centre or right end, depending on TextFormat::align.
    Rect bounds;
};

TextLayout LayOutText(std::string_view markup, const TextFormat& format);
std::string StripMarkup(std::string_view markup);  // the text without its tags
