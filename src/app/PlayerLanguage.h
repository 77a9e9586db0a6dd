// Which language the game speaks: the one the player chose, else that of the device if it is offered.
#pragma once
#include <string>

bool IsLanguageOffered(const std::string& name);  // as Language::All() spells it
void ChooseLanguage();  // at the start; before the tables are read every language is offered
void RememberLanguage(const std::string& name);  // the player chose it
