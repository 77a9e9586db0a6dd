// The game's strings are UTF-8. These functions work with whole characters (code points) instead of bytes.
#pragma once
#include <string>
#include <string_view>

int CharacterCount(std::string_view text);
std::string FirstCharacters(std::string_view text, int count);
// Removes the first character from the text, which must not be empty, and returns it. An invalid byte gives U+FFFD.
char32_t TakeCharacter(std::string_view& text);
