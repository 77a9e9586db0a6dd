/*
 * Splits a text into parts of uniform style. ReadMarks walks through the text, collects ordinary
 * characters in `now`, and hands anything that could be a tag to Apply. Apply changes the style
 * and keeps the earlier ones on the stack `open`, so that a closing tag can return to them. A tag
 * still open at the end simply applies to the rest.
 */
#include "platform/text/Marks.h"

#include <charconv>

namespace {
constexpr std::array<std::pair<std::string_view, std::string_view>, 6> Colours{{{"green", "#5cba1e"},
                                                                                {"red", "#e63e4c"},
                                                                                {"yellow", "#ffcf3f"},
                                                                                {"orange", "#ff9a2e"},
                                                                                {"blue", "#2f8fe0"},
                                                                                {"white", "#ffffff"}}};

std::optional<Color> ColourOf(std::string_view name) {
    for (auto& [known, code] : Colours)
        if (name == known) return Color::Hex(code);
    // Six or eight hexadecimal digits after the "#", so "#2f8fe0" is accepted and "#fff" is not.
    bool isCode = (name.size() == 7 || name.size() == 9) && name[0] == '#' &&
                  name.find_first_not_of("0123456789abcdef", 1) == std::string_view::npos;
    if (!isCode) return {};
    return Color::Hex(name);
}

struct Open {
    // Refers to a string literal, not to `mark`, which is gone after each tag.
    std::string_view kind;
    MarkedWords before;  // restored when the tag closes
};

// Applies one tag, given without its angle brackets. Returns false if it is not a valid tag.
bool Apply(const std::string& mark, MarkedWords& now, std::vector<Open>& open) {
    auto begin = [&](std::string_view kind) { open.push_back({kind, now}); };
    for (std::string_view kind : {"b", "color", "size"})
        if (mark.size() == kind.size() + 1 && mark[0] == '/' && mark.substr(1) == kind) {
            // Searches from the innermost tag outwards. In "<b>x<color=red>y</b>z", the closing
            // tag finds "b", restores the style before it and also drops "color", so "z" is plain.
            auto last = std::ranges::find(open.rbegin(), open.rend(), kind, &Open::kind);
            if (last == open.rend()) return true;  // nothing to close
            now = last->before;
            open.erase(std::prev(last.base()), open.end());
            return true;
        }
    // `begin` must come first, because it saves the style as it was before the change. The
    // assignment yields true, which is the result.
    if (mark == "b") return begin("b"), now.bold = true;
    if (mark.starts_with("color=")) {
        auto colour = ColourOf(std::string_view(mark).substr(6));
        if (colour) begin("color"), now.colour = colour;
        return colour.has_value();
    }
    if (mark.starts_with("size=")) {
        float size = 0;
        auto end = mark.data() + mark.size();
        auto read = std::from_chars(mark.data() + 5, end, size);
        // The whole rest must be a number, so "30px" is refused. 0 is refused because it stands
        // for the size of the text.
        bool isSize = read.ptr == end && read.ec == std::errc() && size > 0 && size < 500;
        if (isSize) begin("size"), now.size = size;
        return isSize;
    }
    return false;
}
}

std::vector<MarkedWords> ReadMarks(std::string_view text) {
    std::vector<MarkedWords> parts;
    std::vector<Open> open;
    MarkedWords now;
    auto finish = [&] {
        if (!now.words.empty()) parts.push_back(now);
        now.words.clear();
    };
    while (!text.empty()) {
        auto end = text[0] == '<' ? text.find('>') : std::string_view::npos;
        if (end != std::string_view::npos && end < 24) {
            std::string mark;  // some texts have tags with spaces and capitals
            for (char sign : text.substr(1, end - 1))
                if (sign != ' ') mark += sign >= 'A' && sign <= 'Z' ? static_cast<char>(sign + 32) : sign;
            // Apply works on a copy, so a "<" that turns out to be ordinary leaves `now` as it
            // was.
            MarkedWords next = now;
            next.words.clear();
            if (Apply(mark, next, open)) {
                // The words so far must be stored with the old style, before `next` replaces it.
                finish();
                now = next;
                text.remove_prefix(end + 1);
                continue;
            }
        }
        now.words += text[0];
        text.remove_prefix(1);
    }
    finish();
    return parts;
}
