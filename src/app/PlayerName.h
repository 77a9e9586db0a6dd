// The player's name for use in texts, without markup such as <b>. Without one, it is "chef".
#pragma once
#include <string>

std::string PlayerName();
