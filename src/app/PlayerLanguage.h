// The language of the game: the player's choice, otherwise that of the device if it is offered.
#pragma once
#include <string>

bool IsLanguageOffered(const std::string& name);  // as Language::All() spells it
void ChooseLanguage();  // at the start; before the tables are read every language is offered
void RememberLanguage(const std::string& name);  // stores the player's choice and switches to it
