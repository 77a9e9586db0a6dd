// Splits the lines of songs and effects into tokens, and parses numbers and note names.
#pragma once

#include <string>
#include <vector>

// Throws an error that quotes the text if it is not a number.
double ToNumber(const std::string& text);

// The MIDI pitch of a note: "c4" is 60. Also parses "f#5" (F sharp) and "bb3" (B flat). Returns -1 if the text is
// not a note.
int NotePitch(const std::string& name);

std::vector<std::string> Split(const std::string& text, char separator);

// The tokens of a line, which are separated by white space. Reading past the last one throws an error.
class Tokens {
  public:
    explicit Tokens(const std::string& line);
    size_t Size() const { return tokens.size(); }
    const std::string& operator[](size_t index) const;
    double Number(size_t index) const { return ToNumber((*this)[index]); }
    auto begin() const { return tokens.begin(); }
    auto end() const { return tokens.end(); }

  private:
    std::vector<std::string> tokens;
};
