// Words with marks become lines: broken where their script allows it, shrunk until they fit, each piece with its font.
#pragma once
#include <string>
#include <vector>

#include "platform/base/Color.h"
#include "platform/base/Vec2.h"

enum class Align { Left, Centre, Right };
inline float PartOf(Align align) { return static_cast<float>(align) / 2; }  // of the width, from the left

struct TextShape {
    float size = 24;           // canvas units, as all else
    float smallest = 0;        // 0: never shrinks
    float lineHeight = 1.15f;  // in parts of the size
    Vec2 room{};               // 0: as much as it needs
    float width = 0;  // words stay this narrow if `lines` are enough for them; 0: they use all the room
    int lines = 0;
    Align align = Align::Centre;
    bool heavy = true;
    friend bool operator==(const TextShape&, const TextShape&) = default;
};

struct TextRun {  // words that look the same
    std::string words;
    int face = 0;
    float size = 0;
    Color colour;
    bool coloured = false;  // by a mark; else as the whole text
    float x = 0, width = 0;
};

struct TextLayout {
    struct Line {
        std::vector<TextRun> runs;
        float width = 0;
        Vec2 at;  // its left end, in the middle of its capital letters
    };
    std::vector<Line> lines;
    Rect bounds;  // around the origin
};

TextLayout LayOut(std::string_view marked, const TextShape& style);
std::string WithoutMarks(std::string_view marked);
