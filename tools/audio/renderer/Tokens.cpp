/*
 * Cuts a line at white space or at a separator, and turns the pieces into numbers, where bad text
 * throws, or into pitches, where it gives -1 so that a caller can try another reading.
 */
#include "Tokens.h"

#include <sstream>
#include <stdexcept>

double ToNumber(const std::string& text) {
    size_t parsedLength = 0;
    double number = 0;
    try {
        number = std::stod(text, &parsedLength);
    } catch (const std::exception&) {
    }
    // The length stays 0 when stod throws, so values out of range end here too, as does "12x",
    // where only 2 of 3 characters are read.
    if (parsedLength == 0 || parsedLength != text.size()) throw std::runtime_error("not a number: " + text);
    return number;
}

int NotePitch(const std::string& name) {
    static const std::string letters = "c d ef g a b";  // each at its distance from c in semitones
    if (name.size() < 2) return -1;
    const auto semitone = letters.find(name[0]);
    if (semitone == std::string::npos || name[0] == ' ') return -1;
    const int accidental = name[1] == '#' ? 1 : name[1] == 'b' ? -1 : 0;
    const size_t next = accidental ? 2 : 1;
    // Exactly one octave digit must remain. The length is tested first, so "c#" is rejected before
    // name[2] is read.
    if (next + 1 != name.size() || name[next] < '0' || name[next] > '9') return -1;
    // MIDI note numbers start at octave -1.
    return static_cast<int>(semitone) + accidental + 12 * (name[next] - '0' + 1);
}

std::vector<std::string> Split(const std::string& text, char separator) {
    std::istringstream in(text);
    std::vector<std::string> parts;
    for (std::string part; std::getline(in, part, separator);) parts.push_back(part);
    return parts;
}

Tokens::Tokens(const std::string& line) {
    std::istringstream in(line);
    for (std::string token; in >> token;) tokens.push_back(token);
}

const std::string& Tokens::operator[](size_t index) const {
    if (index >= tokens.size()) throw std::runtime_error("a value is missing at the end of the line");
    return tokens[index];
}
