#include "platform/base/Utf8.h"

#include <algorithm>
#include <bit>

// All bytes of a character except the first have the form 10xxxxxx.
static bool StartsCharacter(char byte) { return (byte & 0xc0) != 0x80; }

int CharacterCount(std::string_view text) {
    return static_cast<int>(std::ranges::count_if(text, StartsCharacter));
}

std::string FirstCharacters(std::string_view text, int count) {
    size_t end = 0;
    for (; end < text.size(); ++end)
        if (StartsCharacter(text[end]) && count-- <= 0) break;
    return std::string(text.substr(0, end));
}

char32_t TakeCharacter(std::string_view& text) {
    // The lowest character for each number of bytes. Lower ones would be overlong encodings, which are invalid.
    constexpr char32_t minByLength[]{0, 0, 0x80, 0x800, 0x10000};
    auto first = static_cast<unsigned char>(text.front());
    const auto leadingOnes = static_cast<size_t>(std::countl_one(first));
    const size_t length = std::max<size_t>(leadingOnes, 1);  // ASCII characters start with a zero
    // In a longer character, the first byte starts with `length` ones and a zero. The mask removes them.
    char32_t character = length == 1 ? first : first & (0x7f >> length);
    bool isValid = leadingOnes != 1 && length <= 4 && length <= text.size();
    for (size_t i = 1; isValid && i < length; ++i) {
        isValid = !StartsCharacter(text[i]);
        character = character << 6 | (static_cast<unsigned char>(text[i]) & 0x3f);
    }
    isValid = isValid && character >= minByLength[length] && character <= 0x10ffff &&
              (character < 0xd800 || character > 0xdfff);  // surrogates belong to UTF-16
    text.remove_prefix(isValid ? length : 1);
    return isValid ? character : 0xfffd;  // the replacement character
}
