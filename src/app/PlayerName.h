// How texts speak to the player: by the name he gave himself, without marks such as <b>, or simply as the chef.
#pragma once
#include <string>

std::string PlayerName();
