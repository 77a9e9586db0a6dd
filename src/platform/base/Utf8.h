// Strings are UTF-8, but players and typing effects count whole characters.
#pragma once
#include <string>
#include <string_view>

int CharacterCount(std::string_view text);
std::string FirstCharacters(std::string_view text, int count);
char32_t NextCharacter(std::string_view& text);  // removes and returns the first; U+FFFD for invalid bytes
