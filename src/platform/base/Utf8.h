// Strings are UTF-8. These functions count and cut them by characters instead of bytes.
#pragma once
#include <string>
#include <string_view>

int CharacterCount(std::string_view text);
std::string FirstCharacters(std::string_view text, int count);
char32_t NextCharacter(std::string_view& text);  // removes it from the text; U+FFFD for an invalid byte
