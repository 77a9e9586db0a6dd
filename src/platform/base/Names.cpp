#include "platform/base/Names.h"

#include <cxxabi.h>

#include <cctype>
#include <numeric>

namespace {
size_t Distance(std::string_view a, std::string_view b) {  // edit distance, ignoring case
    std::vector<size_t> row(b.size() + 1);
    std::iota(row.begin(), row.end(), size_t{0});
    for (size_t i = 1; i <= a.size(); ++i) {
        size_t diagonal = std::exchange(row[0], i);
        for (size_t j = 1; j <= b.size(); ++j) {
            bool same = std::tolower(a[i - 1]) == std::tolower(b[j - 1]);
            size_t cost = std::min({row[j] + 1, row[j - 1] + 1, diagonal + !same});
            diagonal = std::exchange(row[j], cost);
        }
    }
    return row.back();
}
}

std::string NearestName(std::string_view wrong, const std::vector<std::string>& known) {
    std::string nearest;
    size_t best = wrong.size() / 2 + 2;
    for (auto& name : known)
        if (size_t distance = Distance(wrong, name); distance < best) best = distance, nearest = name;
    return nearest;
}

std::string Hint(std::string_view wrong, const std::vector<std::string>& known) {
    std::string nearest = NearestName(wrong, known);
    return nearest.empty() ? "" : "; the nearest is " + nearest;
}

std::string NameOfType(const std::type_info& type) {
    int status = 0;
    std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
                                                std::free);
    std::string fullName = status == 0 ? name.get() : type.name();
    auto colon = fullName.rfind("::");  // types in tests live in an anonymous namespace
    return colon == std::string::npos ? fullName : fullName.substr(colon + 2);
}
