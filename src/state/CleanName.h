// Makes a name from outside (a friend's or one from a saved game) safe to show in the game's texts: removes markup
// such as <b>, control characters, invalid UTF-8 and whatever no font of the game has, such as emoji, and shortens it to
// 24 characters. The result can be empty.
#pragma once
#include <string>
#include <string_view>

std::string CleanName(std::string_view name);
std::string CleanNameOrChef(std::string_view name);  // "chef", in the player's language, if nothing of the name is left
