/*
 * Looks up texts by key in tables read from one JSON file per language, and fills values into
 * them. English is loaded first and stays loaded, since it is both the fallback for the selected
 * language and the source of the index that ignores case. A lookup tries the exact key in the
 * selected table, then in the English one, and only then the index. Selecting a language loads its
 * table on first use, redirects a pointer and raises `version`; texts already handed out are
 * copies and don't change.
 */
#include "platform/text/Translations.h"

#include <algorithm>
#include <fstream>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <utility>

#include "platform/base/Log.h"
#include "platform/base/Names.h"
#include "platform/device/Device.h"

namespace {
// Names and codes of the languages, in the same order. The names are stored in the player's settings, so even the
// misspelt "Indionesia" must stay. The text files are named after the codes.
const std::vector<std::string> Names{"ENGLISH", "Vietnamese", "French",  "Japanese", "German",  "Spanish",
                                     "Italian", "Korean",     "Russian", "Thai",     "Chinese", "Indionesia"};
const std::vector<std::string> Codes{"en", "vi", "fr", "ja", "de", "es", "it", "ko", "ru", "th", "zh", "id"};

// Changes only ASCII letters, so the bytes of other UTF-8 characters pass through unchanged.
std::string Lower(std::string_view text) {
    std::string lower(text);
    for (char& character : lower)
        if (character >= 'A' && character <= 'Z') character = static_cast<char>(character - 'A' + 'a');
    return lower;
}
}

Translations& Texts() {
    // Created on the first call, so the device must be able to name its asset folder by then.
    static Translations texts(TheDevice().AssetFolder() / "texts");
    return texts;
}

std::string Translate(std::string_view textKey, const std::vector<std::string>& values) {
    std::string text = Texts().Get(textKey);
    return values.empty() ? text : Translations::Format(text, values);
}

Translations::Translations(std::filesystem::path textFolder) : folder(std::move(textFolder)) {
    english = selected = &LoadTable("en");
    for (auto& [textKey, text] : *english) {
        // Maps "ok" to "OK", for example. If "Ok" follows, the entry is emptied but kept, so that
        // a third spelling can't claim it either.
        auto [entry, isNew] = keysByLowerCase.try_emplace(Lower(textKey), textKey);
        if (!isNew) entry->second.clear();  // ambiguous: two text keys differ only in case
    }
}

const Translations::Table& Translations::LoadTable(const std::string& code) {
    // The entry exists before the file is read, so a failed load leaves an empty table and isn't
    // tried again. Pointers to the table stay valid because a std::map doesn't move its elements.
    auto [entry, isNew] = tables.try_emplace(code);
    if (!isNew) return entry->second;
    auto file = folder / (code + ".json");
    try {
        std::ifstream in(file);
        if (!in) throw std::runtime_error("cannot be read");
        entry->second = nlohmann::json::parse(in).get<Table>();
    } catch (const std::exception& error) {
        LogError(file.string() + ": " + error.what());
    }
    return entry->second;
}

const std::vector<std::string>& Translations::Languages() { return Names; }
const std::string& Translations::CurrentLanguage() const { return Names[currentIndex]; }
std::string Translations::CurrentLanguageCode() const { return Codes[currentIndex]; }

std::string Translations::LanguageOfCode(std::string_view code) {
    std::string languageCode = Lower(code.substr(0, code.find_first_of("-_.")));
    auto found = std::find(Codes.begin(), Codes.end(), languageCode);
    return found == Codes.end() ? "" : Names[static_cast<size_t>(found - Codes.begin())];
}

bool Translations::SetLanguage(std::string_view name) {
    std::string wanted = Lower(name);
    if (wanted == "indonesian") wanted = "indionesia";  // see `Names`
    auto found = std::find_if(Names.begin(), Names.end(), [&](auto& known) { return Lower(known) == wanted; });
    if (found == Names.end()) return false;
    currentIndex = static_cast<size_t>(found - Names.begin());
    // Even if the file can't be read, the switch succeeds: the table is then empty and lookups
    // fall through to English.
    selected = &LoadTable(Codes[currentIndex]);
    ++version;  // visible texts notice it
    return true;
}

const std::string* Translations::FindExact(std::string_view textKey) const {
    for (auto* table : {selected, english})
        if (auto found = table->find(textKey); found != table->end()) return &found->second;
    return nullptr;
}

const std::string* Translations::Find(std::string_view textKey) const {
    if (auto* text = FindExact(textKey)) return text;
    auto entry = keysByLowerCase.find(Lower(textKey));
    // The index holds English keys only, so a key that exists solely in the selected table must
    // match in case.
    return entry == keysByLowerCase.end() || entry->second.empty() ? nullptr : FindExact(entry->second);
}

std::string Translations::Get(std::string_view textKey) const {
    auto* text = Find(textKey);
    if (!text) LogMissing(textKey);
    return text ? *text : std::string(textKey);
}

void Translations::LogMissing(std::string_view textKey) const {
    // The set remembers the keys, so a text requested again and again is logged once.
    if (textKey.empty() || !loggedMissing.emplace(textKey).second) return;
    LogError("there is no text " + std::string(textKey) + SpellingHint(textKey, KeysOf(*english)));
}

bool Translations::Has(std::string_view textKey) const { return Find(textKey) != nullptr; }

std::string Translations::Format(std::string_view text, const std::vector<std::string>& values) {
    constexpr size_t MaxDigits = 3;
    std::string filled;
    while (!text.empty()) {
        size_t number = 0, end = 1;  // the number in a placeholder such as {0}, and where its digits end
        // For "{12}", `number` becomes 1, then 12, and `end` stops at 3, on the closing brace. In
        // "{1234}", `end` stops on the fourth digit, so this is no placeholder and is copied as it
        // stands.
        if (text[0] == '{')
            while (end < text.size() && end <= MaxDigits && text[end] >= '0' && text[end] <= '9')
                number = number * 10 + static_cast<size_t>(text[end++] - '0');
        bool isPlaceholder = end > 1 && end < text.size() && text[end] == '}';
        if (isPlaceholder && number < values.size()) filled += values[number];
        if (!isPlaceholder) filled += text[0];
        text.remove_prefix(isPlaceholder ? end + 1 : 1);
    }
    return filled;
}
