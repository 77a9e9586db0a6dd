// Marks inside texts: <b>, <color=#rrggbb>, <color=green>, <size=30>, and </b> ... A "<" that opens none is a "<".
#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Color.h"

struct MarkedWords {
    std::string words;
    std::optional<Color> colour;
    float size = 0;     // 0: that of the text
    bool bold = false;  // or as the text is
};

std::vector<MarkedWords> ReadMarks(std::string_view text);
