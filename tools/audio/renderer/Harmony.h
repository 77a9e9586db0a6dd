// Chords, and notes that follow them.
#pragma once

#include <string>
#include <vector>

struct Chord {
    double beat;             // where it starts, in quarter notes from the start of the song
    int root, bass;          // 0 is C
    std::vector<int> steps;  // semitones above the root: 0 4 7 for a major chord
};

// Parses "C", "F#m7" or "Bb/D". Throws if the chord is unknown.
Chord ParseChord(const std::string& name, double beat);

// The keys of a pitch as written in a song: c5, x (the whole chord near a centre), x2 (its second voice),
// 1 3 5 6 7 8 (bass notes), 5, (an octave lower).
std::vector<int> Pitches(const std::string& text, const Chord& chord, int centre);
