// The player's name for use in texts, without markup such as <b>. It is "chef" if the player hasn't chosen a name.
#pragma once
#include <string>

std::string PlayerName();
