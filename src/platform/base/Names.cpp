/*
 * Finds the known name closest to a given one by edit distance, and turns C++ type information
 * into a short readable name.
 */
#include "platform/base/Names.h"

#include <cxxabi.h>

#include <algorithm>
#include <cctype>
#include <memory>
#include <numeric>
#include <utility>

namespace {
size_t EditDistance(std::string_view a, std::string_view b) {  // Levenshtein distance, ignoring case
    std::vector<size_t> row(b.size() + 1);
    std::iota(row.begin(), row.end(), size_t{0});
    for (size_t i = 1; i <= a.size(); ++i) {
        size_t diagonal = std::exchange(row[0], i);
        for (size_t j = 1; j <= b.size(); ++j) {
            bool isSame = std::tolower(a[i - 1]) == std::tolower(b[j - 1]);
            // Here row[j] still belongs to the previous character of a, row[j - 1] is already
            // updated, and diagonal holds the old row[j - 1].
            size_t cost = std::min({row[j] + 1, row[j - 1] + 1, diagonal + !isSame});
            diagonal = std::exchange(row[j], cost);
        }
    }
    return row.back();
}
}

std::string SpellingHint(std::string_view name, const std::vector<std::string>& knownNames) {
    std::string nearest;
    // A name of six characters starts with 5, so at most 4 edits pass. Each match lowers the
    // limit, so the first of equally near names wins.
    size_t minDistance = name.size() / 2 + 2;  // only names nearer than this are worth suggesting
    for (auto& known : knownNames)
        if (size_t distance = EditDistance(name, known); distance < minDistance) {
            minDistance = distance;
            nearest = known;
        }
    return nearest.empty() ? "" : "; the nearest is " + nearest;
}

std::string NameOfType(const std::type_info& type) {
    int status = 0;
    // __cxa_demangle allocates the name with malloc, so it must be released with free.
    std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
                                                std::free);
    std::string fullName = status == 0 ? name.get() : type.name();
    auto colon = fullName.rfind("::");  // types in tests are in an anonymous namespace
    return colon == std::string::npos ? fullName : fullName.substr(colon + 2);
}
