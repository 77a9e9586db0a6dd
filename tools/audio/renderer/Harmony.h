// Chords, and notes that follow them.
#pragma once

#include <string>
#include <vector>

struct Chord {
    double beat;             // where it starts, in quarter notes from the start of the song
    int root, bass;          // 0 is C
    std::vector<int> steps;  // semitones above the root: 0 4 7 for a major chord
};

// "C", "F#m7", "Bb/D"; throws for an unknown one.
Chord ParseChord(const std::string& name, double beat);

// The keys of a written pitch: c5, x (the whole chord near a centre), x2 (its second voice),
// 1 3 5 6 7 8 (bass steps), 5, (an octave lower).
std::vector<int> Pitches(const std::string& text, const Chord& chord, int centre);
