// The game's texts, by text key. A text key without a translation is shown in English. If it is missing there too,
// the text key itself is shown and an error is logged.
#pragma once
#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

class Language {
  public:
    explicit Language(std::filesystem::path folder);  // contains en.json, de.json ...; each is read once

    bool Use(std::string_view name);  // "ENGLISH", "vietnamese" ...; false and no change if unknown
    const std::string& Current() const;
    static const std::vector<std::string>& All();      // in the order of the settings screen
    static std::string OfCode(std::string_view code);  // "German" for "de" or "de-AT"; "" if unsupported
    std::string CodeOfCurrent() const;

    std::string Get(std::string_view textKey) const;  // ignores case, unless two text keys differ only in case
    bool Has(std::string_view textKey) const;

    // Replaces {0}, {1} ... in a single pass, so that a value is never taken for a placeholder. Placeholders
    // without a value are removed.
    static std::string Format(std::string_view text, const std::vector<std::string>& values);

    int version = 0;  // grows with every change of language, so that visible texts update

  private:
    using Table = std::map<std::string, std::string, std::less<>>;
    const Table& Read(const std::string& code);
    const std::string* FindExact(std::string_view textKey) const;  // matches case
    const std::string* Find(std::string_view textKey) const;
    void LogMissing(std::string_view textKey) const;

    std::filesystem::path folder;
    std::map<std::string, Table> tables;  // by code
    const Table* english;
    const Table* selected;
    // The text keys by their lower-case spelling; "" if two text keys differ only in case.
    Table spellings;
    mutable std::set<std::string, std::less<>> loggedMissing;  // text keys already logged as missing
    size_t currentIndex = 0;                                   // index in All()
};

Language& Texts();
std::string Translate(std::string_view textKey, const std::vector<std::string>& values = {});
