/*
 * Collects the words of a line once, then checks each access by index, and converts single words
 * to numbers, keys or smaller parts.
 */
#include "Words.h"

#include <sstream>
#include <stdexcept>

double ToNumber(const std::string& text) {
    size_t used = 0;
    double number = 0;
    try {
        number = std::stod(text, &used);
    } catch (const std::exception&) {
    }
    if (used == 0 || used != text.size()) throw std::runtime_error("not a number: " + text);
    return number;
}

int NoteKey(const std::string& name) {
    static const std::string letters = "c d ef g a b";
    if (name.size() < 2) return -1;
    // The index counts semitones from c, so "bb3" starts at 11, drops to 10 and gives 10 + 12 * 4
    // = 58.
    const auto step = letters.find(name[0]);
    if (step == std::string::npos || name[0] == ' ') return -1;
    size_t next = 1;
    int key = static_cast<int>(step);
    if (name[next] == '#') ++key, ++next;
    else if (name[next] == 'b') --key, ++next;
    if (next + 1 != name.size() || name[next] < '0' || name[next] > '9') return -1;
    return key + 12 * (name[next] - '0' + 1);
}

std::vector<std::string> Split(const std::string& text, char mark) {
    std::istringstream in(text);
    std::vector<std::string> parts;
    // An empty text gives no parts and a mark at the end adds none, but "a++b" gives three, the
    // middle one empty.
    for (std::string part; std::getline(in, part, mark);) parts.push_back(part);
    return parts;
}

Words::Words(const std::string& line) {
    std::istringstream in(line);
    for (std::string word; in >> word;) words.push_back(word);
}

const std::string& Words::operator[](size_t index) const {
    if (index >= words.size()) throw std::runtime_error("the line ends too early");
    return words[index];
}
