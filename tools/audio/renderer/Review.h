// Figures about melodies, for composers without ears.
#pragma once

#include <string>
#include <vector>

#include "Song.h"

// Figures that tell a tune from a row of notes; the guide names the wanted ranges.
struct Review {
    double chordToneShare;  // notes on the strong beats that belong to the chord
    double inKeyShare;      // notes of the key or of the chord
    double stepShare;       // moves of at most two semitones
    int lowest, highest, widestLeap;
};
Review ReviewOf(const Song& song, const Track& track);

// Places where two parts sound a semitone apart for longer than a passing note.
std::vector<std::string> Clashes(const Song& song);

// What a song may not have: clashes, and melodies that leave the chords on the strong beats.
std::vector<std::string> Faults(const Song& song);
