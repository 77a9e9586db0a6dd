// The player's name for use in texts, without markup such as <b>. A player without a name is called "chef".
#pragma once
#include <string>

std::string PlayerName();
