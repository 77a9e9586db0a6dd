// Plays notes with the instruments of a General MIDI soundfont.
#pragma once

#include <string>
#include <vector>

#include "Clip.h"

struct TimedNote {
    double start, end;    // seconds
    int pitch, velocity;  // MIDI numbers; pitch 60 is middle C
};

struct Instrument {
    std::string name;      // "piano" or another of the Programs in Instruments.cpp, or "drums"
    double pan = 0;        // from -1, left, to 1, right
    double reverb = 0.25;  // from 0 to 1
};

// Returns a clip that lasts exactly `seconds`, which must include the time in which the last notes fade.
// `soundfont` is the path of a file.
Clip PlayNotes(const std::string& soundfont, const Instrument& instrument,
               const std::vector<TimedNote>& notes, double seconds);

// The MIDI pitch that plays a drum such as "kick". Throws if the name is unknown.
int DrumPitch(const std::string& name);
