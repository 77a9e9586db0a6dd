// The game's strings are UTF-8. These functions work with whole characters (code points) instead of bytes.
#pragma once
#include <string>
#include <string_view>

int CharacterCount(std::string_view text);
std::string FirstCharacters(std::string_view text, int count);
char32_t NextCharacter(std::string_view& text);  // removes the first character from the text and returns it; U+FFFD for an invalid byte
