// Finds mistakes in the melodies and harmony of songs without listening to them.
#pragma once

#include <string>
#include <vector>

#include "Song.h"

// Statistics that distinguish a tune from a random series of notes. content/audio/guide.md has targets for most.
struct MelodyStatistics {
    double chordToneShare;          // fraction of the notes on strong beats that belong to the chord
    double inKeyShare;              // fraction of notes that belong to the key or the chord
    double stepShare;               // fraction of the melody's intervals that are at most two semitones
    int lowestPitch, highestPitch;  // MIDI pitches
    int widestLeap;                 // semitones
};
MelodyStatistics AnalyseMelody(const Song& song, const Track& track);

// Describes where two tracks are a semitone apart, or an octave and a semitone, for longer than a passing note.
std::vector<std::string> FindClashes(const Song& song);

// Describes errors that stop the build: clashes, and tracks with too few chord tones on the strong beats.
std::vector<std::string> FindFaults(const Song& song);
