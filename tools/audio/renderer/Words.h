// Splits lines of text into words, numbers and note names. Errors quote what is wrong.
#pragma once

#include <string>
#include <vector>

// Throws an error that quotes the text if it is not a number.
double ToNumber(const std::string& text);

// "c4" is 60; also parses "f#5" and "bb3". Returns -1 if the text is not a note.
int NoteKey(const std::string& name);

// "a+b+c" at '+' gives three parts.
std::vector<std::string> Split(const std::string& text, char mark);

// The words of a line. Access beyond the last one throws an error.
class Words {
  public:
    explicit Words(const std::string& line);
    size_t Size() const { return words.size(); }
    const std::string& operator[](size_t index) const;
    double Number(size_t index) const { return ToNumber((*this)[index]); }
    auto begin() const { return words.begin(); }
    auto end() const { return words.end(); }

  private:
    std::vector<std::string> words;
};
