// The game's texts in the player's language, by text key. A text that isn't translated comes in English. If it is
// missing there, too, the text key itself is returned and an error is logged.
#pragma once
#include <filesystem>
#include <functional>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

class Translations {
  public:
    explicit Translations(std::filesystem::path textFolder);  // contains en.json, de.json ...

    // Takes the English name of a language, in upper or lower case. If it is unknown, changes nothing and returns
    // false.
    bool SetLanguage(std::string_view name);
    const std::string& CurrentLanguage() const;                // as Languages() spells it
    static const std::vector<std::string>& Languages();        // in the order of the settings screen
    static std::string LanguageOfCode(std::string_view code);  // "German" for "de" or "de-AT"; "" if unsupported
    std::string CurrentLanguageCode() const;                   // "de"

    std::string Get(std::string_view textKey) const;  // ignores the case of the text key, unless it is ambiguous
    bool Has(std::string_view textKey) const;

    // Replaces the placeholders {0}, {1} ... with values. These are inserted unchanged, even if they contain "{0}".
    // Placeholders without a value are removed.
    static std::string Format(std::string_view text, const std::vector<std::string>& values);

    int version = 0;  // increases when the language changes, so that visible texts notice it

  private:
    using Table = std::map<std::string, std::string, std::less<>>;
    const Table& LoadTable(const std::string& code);  // empty if the file can't be read, which is logged
    const std::string* FindExact(std::string_view textKey) const;  // matches case
    const std::string* Find(std::string_view textKey) const;
    void LogMissing(std::string_view textKey) const;

    std::filesystem::path folder;
    std::map<std::string, Table> tables;  // by language code; each file is read once
    const Table* english;
    const Table* selected;
    Table keysByLowerCase;                                     // "" if two text keys differ only in case
    mutable std::set<std::string, std::less<>> loggedMissing;  // text keys
    size_t currentIndex = 0;                                   // in Languages()
};

Translations& Texts();
// Short for Texts().Get and Format. Without values, the placeholders stay, so that the caller can fill them later.
std::string Translate(std::string_view textKey, const std::vector<std::string>& values = {});
