// Markup in texts: <b>, <color=#rrggbb>, <color=green>, <size=30>, and </b> etc. Any other "<" is plain text.
#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Color.h"

struct MarkupSpan {
    std::string words;
    std::optional<Color> colour;
    float size = 0;     // 0: the size of the whole text
    bool bold = false;  // true even if the whole text isn't
};

std::vector<MarkupSpan> ParseMarkup(std::string_view text);
