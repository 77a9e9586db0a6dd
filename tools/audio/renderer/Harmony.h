// Parses chord names, and notes whose pitch can depend on the current chord.
#pragma once

#include <string>
#include <vector>

struct Chord {
    double beat;                 // where it starts, in quarter notes from the start of the song
    int root, bass;              // 0 is C, 11 is B. The bass of "Bb/D" is D
    std::vector<int> intervals;  // semitones above the root: 0 4 7 for a major chord
};

// Parses "C", "F#m7" or "Bb/D". Throws if the chord is unknown.
Chord ParseChord(const std::string& name, double beat);

// The MIDI pitches of a note as written in a song:
//   "c5"                  this note
//   "x", "x2"             the whole chord near the pitch `centre`, or its second note from below
//   "1"                   the chord's bass near `centre`
//   "3" "5" "6" "7" "8"   the chord's third, fifth, sixth, seventh or octave, above its root near `centre`
//   "5,", "5'"            the fifth an octave lower or higher. The other digits work the same way
std::vector<int> ParseNote(const std::string& text, const Chord& chord, int centre);
