// The language of the game: the one the player has chosen, otherwise the device's language if the game offers it.
#pragma once
#include <string>

bool IsLanguageOffered(const std::string& name);  // a name from Language::Languages(); true until the tables are read
void InitLanguage();                              // called at the start of the program
void SetLanguage(const std::string& name);  // stores the player's choice and switches to it
