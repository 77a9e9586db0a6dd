#include "state/CleanName.h"

#include "platform/base/Utf8.h"
#include "platform/text/Fonts.h"
#include "platform/text/Markup.h"
#include "platform/text/Translations.h"

namespace {
constexpr int MaxCharacters = 24;
constexpr char32_t ReplacementCharacter = 0xfffd;  // TakeCharacter() returns it for invalid UTF-8

bool IsInvisible(char32_t character) {
    return character < 0x20 || (character >= 0x7f && character < 0xa0) ||          // control characters
           (character >= 0x200b && character <= 0x200f) || character == 0xfeff ||  // without a width
           (character >= 0x2028 && character <= 0x202e) ||
           (character >= 0x2060 && character <= 0x206f);  // line separators, text direction
}

bool HasGlyph(char32_t character) { return Fonts::Has(Fonts::FaceFor(character, /*heavy=*/true), character); }
}  // namespace

std::string CleanName(std::string_view name) {
    std::string text, clean;
    // Keeps the text between markup tags and drops the tags.
    for (auto& span : ParseMarkup(name)) text += span.text;
    int length = 0;
    for (std::string_view rest = text; !rest.empty() && length < MaxCharacters;) {
        const std::string_view textFromHere = rest;
        char32_t character = TakeCharacter(rest);  // removes it from `rest`
        const std::string_view characterBytes = textFromHere.substr(0, textFromHere.size() - rest.size());
        if (IsInvisible(character) || character == ReplacementCharacter || !HasGlyph(character)) continue;
        if (character == ' ' && (clean.empty() || clean.ends_with(' '))) continue;
        if (character == '<') continue;  // removing a tag can form a new one: "<<b>b>" becomes "<b>"
        clean += characterBytes;
        ++length;
    }
    if (clean.ends_with(' ')) clean.pop_back();
    return clean;
}

std::string CleanNameOrChef(std::string_view name) {
    std::string clean = CleanName(name);
    return clean.empty() ? Translate("NameDefault") : clean;
}
