// The texts of the game, by term. A term missing in a language is told in English, one missing there as itself.
#pragma once
#include <string>
#include <string_view>
#include <vector>

class Language {
  public:
    bool Use(std::string_view name);  // "ENGLISH", "Vietnamese" ...: capitals do not matter; false: unknown, no change
    const std::string& Current() const { return current; }
    const std::vector<std::string>& All() const;  // in the order of the settings screen
    static std::string OfCode(std::string_view code);  // "de" gives "German"; "" for a language the game has not
    std::string CodeOfCurrent() const;

    std::string Get(std::string_view term) const;
    bool Has(std::string_view term) const;

    // Fills {0}, {1} ... in one pass: a value is never read as a placeholder; unknown or missing ones stay away.
    static std::string Format(std::string_view text, const std::vector<std::string>& values);

    int version = 0;  // grows with every change; texts on the screen look at it

  private:
    std::string current = "ENGLISH";
};

Language& Texts();
std::string Translate(std::string_view term, const std::vector<std::string>& values = {});
