/*
 * Measures a melody against the chords and the key of its song, and finds pairs of parts that rub
 * against each other. `Faults` joins both: it starts with the list from `Clashes` and adds a line
 * for each melodic track whose share of chord tones from `ReviewOf` is too low. The song itself is
 * only read.
 */
#include "Review.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

Review ReviewOf(const Song& song, const Track& track) {
    // The minor scale has both sevenths, 10 and 11, so in A minor G and G sharp both count as in
    // key.
    static const std::vector<int> major{0, 2, 4, 5, 7, 9, 11}, minor{0, 2, 3, 5, 7, 8, 10, 11};
    const auto& scale = song.minor ? minor : major;
    const auto& notes = track.notes;
    if (notes.empty()) throw std::runtime_error(track.name + " has no notes");
    // The strong beats are the first one and, if a beat falls there, the middle of the bar.
    const double half = song.beatsPerBar / 2;
    // In 4/4, half a bar is 2 beats, a whole number of pulses, so beats 0 and 2 are strong. In
    // 3/4, it is 1.5 beats with a pulse of 1, so only the start of the bar is. In 6/8, it is
    // exactly one pulse of 1.5.
    const double strongBeats = std::fmod(half, song.pulse) == 0 ? half : song.beatsPerBar;
    int strong = 0, chordTones = 0, inKey = 0, steps = 0, widest = 0;
    int lowest = notes[0].key, highest = notes[0].key;
    for (size_t i = 0; i < notes.size(); ++i) {
        const Note& note = notes[i];
        const Chord& chord = song.ChordAt(note.start);
        const bool inChord = std::any_of(chord.steps.begin(), chord.steps.end(),
                                         [&](int step) { return (chord.root + step - note.key) % 12 == 0; });
        // Adding ten octaves keeps the remainder from being negative when the note lies below the
        // key's root.
        const int degree = (note.key - song.keyRoot + 120) % 12;
        inKey += inChord || std::find(scale.begin(), scale.end(), degree) != scale.end();
        if (std::fmod(note.start, strongBeats) == 0) ++strong, chordTones += inChord;
        lowest = std::min(lowest, note.key), highest = std::max(highest, note.key);
        if (i) {
            const int leap = std::abs(note.key - notes[i - 1].key);
            steps += leap <= 2, widest = std::max(widest, leap);
        }
    }
    // With no note on a strong beat, or a single note and so no moves, the share is 1 instead of a
    // division by zero.
    const auto share = [](int part, size_t whole) { return whole ? static_cast<double>(part) / whole : 1; };
    return {
        share(chordTones, strong), share(inKey, notes.size()), share(steps, notes.size() - 1), lowest, highest, widest};
}

std::vector<std::string> Clashes(const Song& song) {
    std::vector<std::string> found;
    for (const Track& one : song.tracks)
        for (const Track& other : song.tracks) {
            if (&one >= &other || one.player.instrument == "drums" || other.player.instrument == "drums")
                continue;
            for (const Note& note : one.notes)
                for (const Note& against : other.notes) {
                    const double start = std::max(note.start, against.start);
                    const double end = std::min(note.start + note.length, against.start + against.length);
                    const int distance = std::abs(note.key - against.key);
                    // Two eighth notes overlap by 0.5 beats at most and pass; two quarter notes
                    // that start together overlap by 1 and are reported. A distance of 13 is a
                    // semitone plus an octave.
                    if (end - start < 0.6 || (distance != 1 && distance != 13)) continue;
                    const int bar = static_cast<int>(start / song.beatsPerBar) + 1;
                    found.push_back("bar " + std::to_string(bar) + ": " + one.name + " against " + other.name);
                }
        }
    return found;
}

std::vector<std::string> Faults(const Song& song) {
    std::vector<std::string> found = Clashes(song);
    for (const Track& track : song.tracks)
        if (track.player.instrument != "drums" && !track.notes.empty() &&
            ReviewOf(song, track).chordToneShare < 0.9)
            found.push_back(track.name + " plays too few chord tones on the strong beats");
    return found;
}
