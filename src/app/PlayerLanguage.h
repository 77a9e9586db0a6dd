// The language of the game: the one in the program's settings, otherwise the player's choice, otherwise the device's
// language if the game offers it, otherwise English.
#pragma once
#include <string>

// `name` is one of Translations::Languages(), for example "German".
bool IsLanguageOffered(const std::string& name);  // true for all languages until the configuration tables are read
void InitLanguage();  // called when the program starts, and again when the configuration tables are read
void SetLanguage(const std::string& name);  // stores the player's choice and switches to it
