// Chords, and notes that follow them.
#pragma once

#include <string>
#include <vector>

struct Chord {
    double beat;                 // where it starts, in quarter notes from the start of the song
    int root, bass;              // 0 is C, 11 is B
    std::vector<int> intervals;  // semitones above the root: 0 4 7 for a major chord
};

// Parses "C", "F#m7" or "Bb/D". Throws if the chord is unknown.
Chord ParseChord(const std::string& name, double beat);

// The MIDI pitches of a note as written in a song:
//   "c5"             this note
//   "x", "x2"        the whole chord near the pitch `centre`, or its second note from below
//   1 3 5 6 7 8      a bass note near `centre`: this degree of the chord
//   "5,", "5'"       the same an octave lower or higher
std::vector<int> ParseNote(const std::string& text, const Chord& chord, int centre);
