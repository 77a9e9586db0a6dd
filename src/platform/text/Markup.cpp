/*
 * Turns text with tags into a list of spans, each with its own colour, size and boldness.
 * ParseMarkup moves through the text from the front: a valid tag ends the current span and changes
 * the style for the next one, and everything else is added to the current span. The stack
 * `openTags` remembers the style before each opening tag. Neighbouring spans may have the same
 * style, because an ignored closing tag splits the text as well.
 */
#include "platform/text/Markup.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <iterator>
#include <system_error>
#include <utility>

namespace {
// The names are in lower case to match the tags as ParseMarkup passes them on: "<Color=Red>" looks
// up "red".
constexpr std::array<std::pair<std::string_view, std::string_view>, 6> Colours{{{"green", "#5cba1e"},
                                                                                {"red", "#e63e4c"},
                                                                                {"yellow", "#ffcf3f"},
                                                                                {"orange", "#ff9a2e"},
                                                                                {"blue", "#2f8fe0"},
                                                                                {"white", "#ffffff"}}};

std::optional<Color> ColourOf(std::string_view name) {
    for (auto& [known, code] : Colours)
        if (name == known) return Color::FromHex(code);
    // Upper-case digits needn't be considered, because ParseMarkup turns tags into lower case.
    bool isCode = (name.size() == 7 || name.size() == 9) && name[0] == '#' &&
                  name.find_first_not_of("0123456789abcdef", 1) == std::string_view::npos;
    // The caller then rejects the tag, so a misspelt colour name stays visible in the text.
    if (!isCode) return {};
    return Color::FromHex(name);
}

struct OpenTag {
    std::string_view name;
    // Its text is empty, because ParseMarkup clears it before calling Apply. Otherwise, closing
    // the tag would bring back old text.
    MarkupSpan before;  // restored when the tag closes
};

constexpr size_t MaxTagEnd = 23;  // if ">" is further from "<" than this, or missing, "<" is ordinary text

// Applies a tag, given without its angle brackets, to `current`. Returns false if it isn't a valid tag.
bool Apply(const std::string& tag, MarkupSpan& current, std::vector<OpenTag>& openTags) {
    auto open = [&](std::string_view kind) { openTags.push_back({kind, current}); };
    for (std::string_view kind : {"b", "color", "size"})
        if (tag.size() == kind.size() + 1 && tag[0] == '/' && tag.substr(1) == kind) {
            // Also closes the tags inside it.
            auto openTag = std::ranges::find(openTags.rbegin(), openTags.rend(), kind, &OpenTag::name);
            if (openTag == openTags.rend()) return true;  // a closing tag without an opening one is ignored
            // Must happen before the erase, which destroys the tag that `openTag` refers to.
            current = openTag->before;
            // `base()` of a reverse iterator points one element further on, so std::prev leads
            // back to the tag itself. With "b", "size" and "color" open, closing "size" removes
            // the last two and keeps "b".
            openTags.erase(std::prev(openTag.base()), openTags.end());
            return true;
        }
    if (tag == "b") {
        open("b");
        current.bold = true;
        return true;
    }
    if (tag.starts_with("color=")) {
        auto colour = ColourOf(std::string_view(tag).substr(6));
        if (colour) {
            open("color");
            current.colour = colour;
        }
        return colour.has_value();
    }
    if (tag.starts_with("size=")) {
        float size = 0;
        auto end = tag.data() + tag.size();
        auto parsed = std::from_chars(tag.data() + 5, end, size);
        // The bounds also exclude "inf" and "nan", which from_chars accepts as numbers.
        bool isSize = parsed.ptr == end && parsed.ec == std::errc() && size > 0 && size < 500;
        if (isSize) {
            open("size");
            current.size = size;
        }
        return isSize;
    }
    return false;
}
}

std::vector<MarkupSpan> ParseMarkup(std::string_view text) {
    std::vector<MarkupSpan> spans;
    std::vector<OpenTag> openTags;
    MarkupSpan current;
    auto finishSpan = [&] {
        if (!current.text.empty()) spans.push_back(current);
        current.text.clear();
    };
    while (!text.empty()) {
        size_t tagEnd = text[0] == '<' ? text.find('>') : std::string_view::npos;
        // Also false if there is no ">", because npos is the largest size_t. In "1 < 2 and 3 > 2",
        // `tagEnd` is 10, so Apply gets "2and3" and refuses it, and the "<" remains text.
        if (tagEnd <= MaxTagEnd) {
            std::string tag;  // in lower case and without spaces, so that "< Color=red >" is valid, too
            for (char character : text.substr(1, tagEnd - 1))
                if (character != ' ')
                    tag += character >= 'A' && character <= 'Z' ? static_cast<char>(character - 'A' + 'a')
                                                                : character;
            MarkupSpan next = current;
            next.text.clear();
            if (Apply(tag, next, openTags)) {
                // Skips empty spans, so "<b><size=30>Hi" results in a single span that is bold and
                // has size 30.
                finishSpan();
                current = next;
                text.remove_prefix(tagEnd + 1);
                continue;
            }
        }
        // Copies one byte at a time. This keeps UTF-8 characters whole, because none of the bytes
        // of a longer character can equal "<".
        current.text += text[0];
        text.remove_prefix(1);
    }
    finishSpan();
    return spans;
}
