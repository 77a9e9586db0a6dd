// The words of a text line: numbers, note names, and errors that name the trouble.
#pragma once

#include <string>
#include <vector>

// Throws an error that shows the text when it is no number.
double ToNumber(const std::string& text);

// "c4" is 60, "f#5", "bb3"; -1 when the text is no note.
int NoteKey(const std::string& name);

// "a+b+c" at '+' gives three parts.
std::vector<std::string> Split(const std::string& text, char mark);

// A line's words. Asking for one too many is an error.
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
