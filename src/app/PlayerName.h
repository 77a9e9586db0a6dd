// The player's name for use in texts, without markup such as <b>. Players without a name are called "chef", in
// their language.
#pragma once
#include <string>

std::string PlayerName();
