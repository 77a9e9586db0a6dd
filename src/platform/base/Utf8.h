// Texts are UTF-8; players and typing effects think in whole characters.
#pragma once
#include <string>
#include <string_view>

int SignCount(std::string_view text);
std::string FirstSigns(std::string_view text, int count);
char32_t TakeSign(std::string_view& text);  // the first one, which is cut off; bytes that are none read as U+FFFD
