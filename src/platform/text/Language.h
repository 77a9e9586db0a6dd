// The texts of the game, by term. A term missing in a language is told in English, one missing there as itself, and that is
// an error.
#pragma once
#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

class Language {
  public:
    explicit Language(std::filesystem::path folder);  // of the files en.json, de.json ...; each is read once

    bool Use(std::string_view name);  // "ENGLISH", "vietnamese" ...; false for an unknown one: nothing changes
    const std::string& Current() const;
    static const std::vector<std::string>& All();      // in the order of the settings screen
    static std::string OfCode(std::string_view code);  // "de" or "de-AT" is "German"; "" for one not here
    std::string CodeOfCurrent() const;

    std::string Get(std::string_view term) const;  // capitals matter only where two terms differ in them
    bool Has(std::string_view term) const;

    // Fills {0}, {1} ... in one pass: a value is never read as a placeholder; those without a value vanish.
    static std::string Format(std::string_view text, const std::vector<std::string>& values);

    int version = 0;  // grows with every change; texts on the screen look at it

  private:
    using Table = std::map<std::string, std::string, std::less<>>;
    const Table& Read(const std::string& code);
    const std::string* Look(std::string_view term) const;  // as it is written
    const std::string* Find(std::string_view term) const;
    void TellMissing(std::string_view term) const;

    std::filesystem::path folder;
    std::map<std::string, Table> tables;  // by code
    const Table* english;
    const Table* spoken;
    Table spellings;  // of the terms, by their small letters; "" where two terms differ in capitals only
    mutable std::set<std::string, std::less<>> missing;  // terms that were asked for; each is told once
    size_t current = 0;                                  // place in All()
};

Language& Texts();
std::string Translate(std::string_view term, const std::vector<std::string>& values = {});
