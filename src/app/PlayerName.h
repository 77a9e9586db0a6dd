// How texts address the player: by the name he chose, without markup such as <b>, or simply as "chef".
#pragma once
#include <string>

std::string PlayerName();
