#include "Harmony.h"

#include <algorithm>
#include <map>
#include <stdexcept>

#include "Words.h"

Chord ParseChord(const std::string& name, double beat) {
    static const std::map<std::string, std::vector<int>> kinds{
        {"", {0, 4, 7}},         {"m", {0, 3, 7}},        {"7", {0, 4, 7, 10}},     {"m7", {0, 3, 7, 10}},
        {"maj7", {0, 4, 7, 11}}, {"6", {0, 4, 7, 9}},     {"m6", {0, 3, 7, 9}},     {"9", {0, 4, 10, 14}},
        {"add9", {0, 4, 7, 14}}, {"sus4", {0, 5, 7}},     {"7sus4", {0, 5, 7, 10}}, {"dim", {0, 3, 6}},
        {"dim7", {0, 3, 6, 9}},  {"m7b5", {0, 3, 6, 10}}, {"aug", {0, 4, 8}},       {"5", {0, 7}},
    };
    const auto slash = name.find('/');
    const std::string upper = name.substr(0, slash);
    const size_t rootLength = upper.size() > 1 && (upper[1] == '#' || upper[1] == 'b') ? 2 : 1;
    const auto pitch = [&](std::string letter) {
        if (!letter.empty()) letter[0] = static_cast<char>(std::tolower(letter[0]));
        const int key = NoteKey(letter + "4");
        if (key < 0) throw std::runtime_error("unknown chord: " + name);
        return key % 12;
    };
    const auto kind = kinds.find(upper.substr(std::min(rootLength, upper.size())));
    if (kind == kinds.end()) throw std::runtime_error("unknown chord: " + name);
    const int root = pitch(upper.substr(0, rootLength));
    return {beat, root, slash == std::string::npos ? root : pitch(name.substr(slash + 1)), kind->second};
}

namespace {

// The key with the given pitch class that is closest to a centre.
int Nearest(int pitchClass, int centre) {
    const int above = ((pitchClass - centre) % 12 + 12) % 12;
    return centre + (above > 6 ? above - 12 : above);
}

// The keys of a chord closest to a centre, lowest first, so that successive chords hardly move.
std::vector<int> Voicing(const Chord& chord, int centre) {
    std::vector<int> keys;
    for (int step : chord.steps) keys.push_back(Nearest((chord.root + step) % 12, centre));
    std::sort(keys.begin(), keys.end());
    return keys;
}

}

std::vector<int> Pitches(const std::string& text, const Chord& chord, int centre) {
    if (const int key = NoteKey(text); key >= 0) return {key};
    if (text[0] == 'x') {
        const auto voices = Voicing(chord, centre);
        if (text.size() == 1) return voices;
        const int voice = std::stoi(text.substr(1)) - 1, count = static_cast<int>(voices.size());
        if (voice < 0) throw std::runtime_error("voices count from x1");
        return {voices[voice % count] + 12 * (voice / count)};
    }
    int key = Nearest(text[0] == '1' ? chord.bass : chord.root, centre);
    const auto step = [&](size_t index) { return chord.steps[std::min(index, chord.steps.size() - 1)]; };
    switch (text[0]) {
        case '1': break;
        case '3': key += step(1); break;
        case '5': key += step(2); break;
        case '6': key += 9; break;
        case '7': key += chord.steps.size() > 3 ? step(3) : 9; break;
        case '8': key += 12; break;
        default: throw std::runtime_error("unknown note: " + text);
    }
    for (char mark : text.substr(1)) {
        if (mark == ',') key -= 12;
        else if (mark == '\'') key += 12;
        else throw std::runtime_error("unknown note: " + text);
    }
    return {key};
}
