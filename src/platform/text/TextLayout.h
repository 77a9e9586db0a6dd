// Splits text with markup into lines: broken where the script allows it, shrunk until they fit, and each run with its font.
#pragma once
#include <string>
#include <vector>

#include "platform/base/Color.h"
#include "platform/base/Vec2.h"

enum class Align { Left, Centre, Right };
inline float AlignFactor(Align align) { return static_cast<float>(align) / 2; }  // 0 to 1, from the left

struct TextFormat {
    float size = 24;           // canvas units, like everything here
    float smallest = 0;        // 0: never shrinks
    float lineHeight = 1.15f;  // relative to the font size
    Vec2 room{};               // 0: unlimited
    float width = 0;           // wraps at this width if the text then fits into `lines`; 0: uses all the room
    int lines = 0;
    Align align = Align::Centre;
    bool heavy = true;
    friend bool operator==(const TextFormat&, const TextFormat&) = default;
};

struct TextRun {  // text with the same look
    std::string words;
    int face = 0;
    float size = 0;
    Color colour;
    bool coloured = false;  // by markup; otherwise it has the colour of the whole text
    float x = 0, width = 0;
};

struct TextLayout {
    struct Line {
        std::vector<TextRun> runs;
        float width = 0;
        Vec2 position;  // left end, at the middle of the capital letters
    };
    std::vector<Line> lines;
    Rect bounds;  // relative to the origin
};

TextLayout LayOut(std::string_view marked, const TextFormat& format);
std::string StripMarkup(std::string_view marked);
