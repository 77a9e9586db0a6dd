/*
 * Turns a map of values into the text of a save file and back. Tabs separate fields and line
 * breaks separate values, so both are escaped in keys and strings. When reading, the checksum is
 * compared before any line is parsed, and a single unreadable line rejects the whole text.
 */
#include "platform/storage/StoredValues.h"

#include <charconv>
#include <cstdint>
#include <system_error>
#include <utility>
#include <variant>

#include "platform/net/Digest.h"

namespace {
const std::string HeaderStart = "Skillet Legend values 1, checksum ";  // 1 is the version of the format

std::string Escaped(const std::string& text) {
    std::string result;
    for (char c : text)
        if (c == '\\') result += "\\\\";
        else if (c == '\t') result += "\\t";
        else if (c == '\n') result += "\\n";
        else result += c;
    return result;
}

// Takes each backslash together with the character after it. So an escaped backslash followed by
// "n" becomes a backslash and "n", not a line break. A lone backslash at the end is kept.
std::string Unescaped(std::string_view text) {
    std::string result;
    for (size_t i = 0; i < text.size(); ++i)
        if (text[i] != '\\' || i + 1 == text.size()) result += text[i];
        else if (char c = text[++i]; c == 't') result += '\t';
        else result += c == 'n' ? '\n' : c;
    return result;
}

template <class Number>
std::string ToDigits(Number number) {
    char text[32];
    return {text, std::to_chars(text, text + sizeof text, number).ptr};  // shortest form that round-trips
}

template <class Number>
std::optional<KeyValueStore::Value> ReadNumber(std::string_view text) {
    Number number{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // For "12x", `end` stops at the "x", so the text is rejected rather than read as 12.
    if (error != std::errc() || end != text.data() + text.size()) return {};
    return number;
}

std::optional<KeyValueStore::Value> ReadValue(std::string_view kind, std::string_view text) {
    if (kind == "int") return ReadNumber<int64_t>(text);
    if (kind == "float") return ReadNumber<double>(text);
    if (kind == "text") return Unescaped(text);
    return {};
}

// The kinds must match those in ReadValue. A double of 3.0 is written as "float", tab, "3": only
// the kind shows that it isn't an integer.
struct KindAndText {
    std::string operator()(int64_t number) const { return "int\t" + ToDigits(number); }
    std::string operator()(double number) const { return "float\t" + ToDigits(number); }
    std::string operator()(const std::string& text) const { return "text\t" + Escaped(text); }
};
}

std::string FormatValues(const StoredValues& values) {
    std::string lines;
    for (auto& [key, value] : values) lines += Escaped(key) + "\t" + std::visit(KindAndText{}, value) + "\n";
    return HeaderStart + Sha256(lines) + "\n" + lines;
}

std::optional<StoredValues> ParseValues(const std::string& text) {
    size_t start = text.find('\n') + 1;  // of the second line; 0 if there is no line break
    std::string_view lines = std::string_view(text).substr(start);
    if (!lines.empty() && lines.back() != '\n') return {};  // cut off in the middle of a line
    // If `start` is 0, this compares an empty string with the header and fails. A different format
    // version fails, too.
    if (text.substr(0, start) != HeaderStart + Sha256(lines) + "\n") return {};

    StoredValues values;
    while (!lines.empty()) {
        std::string_view line = lines.substr(0, lines.find('\n'));
        // Can't go past the end, because the last line is known to end with '\n'.
        lines.remove_prefix(line.size() + 1);
        // If there is no first tab, `firstTab + 1` is 0, so no second one is found either.
        size_t firstTab = line.find('\t'), secondTab = line.find('\t', firstTab + 1);
        if (secondTab == std::string_view::npos) return {};
        auto kind = line.substr(firstTab + 1, secondTab - firstTab - 1);
        auto value = ReadValue(kind, line.substr(secondTab + 1));
        if (!value) return {};
        // FormatValues writes the keys in map order, so each belongs at the end, and the hint
        // saves a search.
        values.emplace_hint(values.end(), Unescaped(line.substr(0, firstTab)), std::move(*value));
    }
    return values;
}
