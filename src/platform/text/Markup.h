// Parses the markup in texts: <b>, <color=#rrggbb> or #rrggbbaa, <color=green>, <size=30>, and closing tags such as
// </b>. A closing tag without an opening one is ignored. Markup.cpp lists the named colours. Anything else that
// begins with "<" is ordinary text.
#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Color.h"

struct MarkupSpan {  // text between two tags
    std::string text;
    std::optional<Color> colour;
    float size = 0;     // font size in canvas units; 0: not changed by markup
    bool bold = false;  // inside <b>
};

std::vector<MarkupSpan> ParseMarkup(std::string_view text);
