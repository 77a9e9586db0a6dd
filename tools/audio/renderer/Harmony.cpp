#include "Harmony.h"

#include <algorithm>
#include <cctype>
#include <map>
#include <stdexcept>

#include "Tokens.h"

Chord ParseChord(const std::string& name, double beat) {
    // Semitones above the root. The ninth chord leaves out its fifth.
    static const std::map<std::string, std::vector<int>> kinds{
        {"", {0, 4, 7}},         {"m", {0, 3, 7}},        {"7", {0, 4, 7, 10}},     {"m7", {0, 3, 7, 10}},
        {"maj7", {0, 4, 7, 11}}, {"6", {0, 4, 7, 9}},     {"m6", {0, 3, 7, 9}},     {"9", {0, 4, 10, 14}},
        {"add9", {0, 4, 7, 14}}, {"sus4", {0, 5, 7}},     {"7sus4", {0, 5, 7, 10}}, {"dim", {0, 3, 6}},
        {"dim7", {0, 3, 6, 9}},  {"m7b5", {0, 3, 6, 10}}, {"aug", {0, 4, 8}},       {"5", {0, 7}},
    };
    const auto slash = name.find('/');
    const std::string chord = name.substr(0, slash);  // without the bass note
    const size_t rootLength = chord.size() > 1 && (chord[1] == '#' || chord[1] == 'b') ? 2 : 1;
    const auto pitchClass = [&](std::string note) {
        if (!note.empty()) note[0] = static_cast<char>(std::tolower(note[0]));
        const int pitch = NotePitch(note + "4");
        if (pitch < 0) throw std::runtime_error("unknown chord: " + name);
        return pitch % 12;
    };
    const auto kind = kinds.find(chord.substr(std::min(rootLength, chord.size())));
    if (kind == kinds.end()) throw std::runtime_error("unknown chord: " + name);
    const int root = pitchClass(chord.substr(0, rootLength));
    return {beat, root, slash == std::string::npos ? root : pitchClass(name.substr(slash + 1)), kind->second};
}

namespace {

// The pitch of this class (0 for any C) that is closest to `centre`.
int NearestPitch(int pitchClass, int centre) {
    const int above = ((pitchClass - centre) % 12 + 12) % 12;
    return centre + (above > 6 ? above - 12 : above);
}

// The notes of a chord, lowest first. All of them are close to `centre`, so that successive chords hardly move.
std::vector<int> Voicing(const Chord& chord, int centre) {
    std::vector<int> pitches;
    for (int interval : chord.intervals)
        pitches.push_back(NearestPitch((chord.root + interval) % 12, centre));
    std::sort(pitches.begin(), pitches.end());
    return pitches;
}

}

std::vector<int> ParseNote(const std::string& text, const Chord& chord, int centre) {
    if (const int pitch = NotePitch(text); pitch >= 0) return {pitch};
    if (text[0] == 'x') {  // "x": the whole chord; "x1": its first note from below
        const auto pitches = Voicing(chord, centre);
        if (text.size() == 1) return pitches;
        const int index = std::stoi(text.substr(1)) - 1, count = static_cast<int>(pitches.size());
        if (index < 0) throw std::runtime_error("the first note of a chord is x1");
        return {pitches[index % count] + 12 * (index / count)};  // "x4" of three notes: the first, an octave higher
    }
    // A degree of the chord. Only degree 1 follows the bass note of a chord such as "Bb/D".
    int pitch = NearestPitch(text[0] == '1' ? chord.bass : chord.root, centre);
    // "3", "5" and "7" play the chord's second, third and fourth note, whatever their intervals are.
    const auto interval = [&](size_t index) {
        return chord.intervals[std::min(index, chord.intervals.size() - 1)];
    };
    switch (text[0]) {
        case '1': break;
        case '3': pitch += interval(1); break;
        case '5': pitch += interval(2); break;
        case '6': pitch += 9; break;
        case '7':  // a triad has no seventh, so its sixth is played
            pitch += chord.intervals.size() > 3 ? interval(3) : 9;
            break;
        case '8': pitch += 12; break;
        default: throw std::runtime_error("unknown note: " + text);
    }
    for (char mark : text.substr(1)) {  // octaves
        if (mark == ',') pitch -= 12;
        else if (mark == '\'') pitch += 12;
        else throw std::runtime_error("unknown note: " + text);
    }
    return {pitch};
}
