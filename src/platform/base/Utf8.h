// Texts are UTF-8; players and typing effects think in whole characters.
#pragma once
#include <string>
#include <string_view>

int SignCount(std::string_view text);
std::string FirstSigns(std::string_view text, int count);
