// Names of C++ types, and suggestions for misspelt names in error messages, as in "there is no picture ui/coins; the
// nearest is ui/coin".
#pragma once
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

std::string NearestName(std::string_view name, const std::vector<std::string>& knownNames);  // "" if none is close
// Returns "; the nearest is X", or "" if no name is close.
std::string SpellingHint(std::string_view name, const std::vector<std::string>& knownNames);
std::string NameOfType(const std::type_info& type);  // without namespaces
