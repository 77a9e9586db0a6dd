// Cleans a name from outside (friends, saved games) for the game's own texts: removes markup such as <b>, control
// characters and broken bytes, and cuts it to 24 characters. The result can be empty.
#pragma once
#include <string>
#include <string_view>

std::string CleanName(std::string_view name);
