// Names of C++ types, and suggestions for misspelt names in error messages, as in "there is no picture ui/coins; the
// nearest is ui/coin".
#pragma once
#include <ranges>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

// Returns "; the nearest is X", or "" if no name is close.
std::string SpellingHint(std::string_view name, const std::vector<std::string>& knownNames);
std::vector<std::string> KeysOf(const auto& map) {
    auto keys = std::views::keys(map);
    return {keys.begin(), keys.end()};
}
std::string NameOfType(const std::type_info& type);  // without namespaces
