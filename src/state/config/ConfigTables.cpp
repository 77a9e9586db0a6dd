/*
 * Finds tables, columns and rows, and converts their cells to numbers or text. A lookup goes from
 * ConfigTables::Table() to ConfigTable::Where(), which returns pointers to the matching rows, and
 * ends with Int(), Float() or Text() on one of them. An unknown table or column throws, while a
 * text that should be a number is only logged and counts as 0.
 */
#include "state/config/ConfigTables.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <iterator>
#include <limits>
#include <stdexcept>
#include <system_error>

#include "platform/base/Log.h"
#include "platform/base/Names.h"

namespace {
// Folds ASCII letters only, whatever the locale, so column lookup and the order of the table map
// agree on which names are equal.
char ToLower(char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c; }
}  // namespace

const ConfigRow::Cell& ConfigRow::At(int column) const {
    if (column < 0 || column >= std::ssize(cells))
        throw std::runtime_error("the table " + table->name + " has no column " + std::to_string(column));
    return cells[static_cast<size_t>(column)];
}

// A text must be a finite number from its first to its last character: "2.5" gives 2.5, but
// "2.5s", " 2.5", "inf" and an empty text give 0.
double ConfigRow::Number(int column) const {
    const Cell& cell = At(column);
    if (auto* integer = std::get_if<int64_t>(&cell)) return static_cast<double>(*integer);
    if (auto* real = std::get_if<double>(&cell)) return *real;
    const std::string& text = std::get<std::string>(cell);
    double number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error == std::errc() && end == text.data() + text.size() && std::isfinite(number)) return number;
    LogError("the table " + table->name + " should have a number in column " + std::to_string(column) +
             ", not \"" + text + "\"");
    return 0;
}

// Clamps before the cast, which is undefined for a double outside the range of int: 3000000000
// becomes 2147483647.
int ConfigRow::Int(int column) const {
    constexpr double min = std::numeric_limits<int>::min(), max = std::numeric_limits<int>::max();
    return static_cast<int>(std::clamp(Number(column), min, max));
}

float ConfigRow::Float(int column) const { return static_cast<float>(Number(column)); }

std::string ConfigRow::Text(int column) const {
    const Cell& cell = At(column);
    if (auto* integer = std::get_if<int64_t>(&cell)) return std::to_string(*integer);
    // This writes six decimals: 1.5 becomes "1.500000".
    if (auto* real = std::get_if<double>(&cell)) return std::to_string(*real);
    return std::get<std::string>(cell);
}

int ConfigTable::ColumnIndex(std::string_view column) const {
    auto found = std::ranges::find_if(columnNames, [&](const std::string& candidate) {
        return std::ranges::equal(candidate, column, {}, ToLower, ToLower);
    });
    if (found == columnNames.end())
        throw std::runtime_error("the table " + name + " has no column " + std::string(column));
    return static_cast<int>(found - columnNames.begin());
}

// Cells are equal only if their types are too: the integer 7 finds 7 and "7", but neither "07" nor
// the real number 7.0. The pointers are valid until ConfigTables::Read() replaces the tables.
std::vector<const ConfigRow*> ConfigTable::Where(std::string_view key, const ConfigRow::Cell& value) const {
    int column = ColumnIndex(key);
    auto* number = std::get_if<int64_t>(&value);
    ConfigRow::Cell asText = number ? std::to_string(*number) : value;  // a key column can hold its numbers as text
    std::vector<const ConfigRow*> found;
    for (const ConfigRow& row : rows)
        if (row.At(column) == value || row.At(column) == asText) found.push_back(&row);
    return found;
}

bool ConfigTables::CaseInsensitiveLess::operator()(std::string_view a, std::string_view b) const {
    return std::ranges::lexicographical_compare(a, b, {}, ToLower, ToLower);
}

const ConfigTable& ConfigTables::Table(std::string_view name) const {
    auto found = tables.find(name);
    if (found != tables.end()) return found->second;
    throw std::runtime_error("the configuration has no table " + std::string(name) +
                             SpellingHint(name, KeysOf(tables)));
}
