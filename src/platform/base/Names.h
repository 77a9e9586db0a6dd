// Suggestions for error messages: "no picture ui/coins; the nearest is ui/coin".
#pragma once
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

std::string NearestName(std::string_view wrong, const std::vector<std::string>& known);  // "" if none is near
std::string Hint(std::string_view wrong, const std::vector<std::string>& known);  // "; the nearest is X", or ""
std::string NameOfType(const std::type_info& type);
