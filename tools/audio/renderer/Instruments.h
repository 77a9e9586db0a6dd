// Notes played by the instruments of a General MIDI soundfont.
#pragma once

#include <string>
#include <vector>

#include "Clip.h"

struct Strike {
    double start, end;  // seconds
    int key, velocity;  // MIDI numbers, 60 is middle C
};

struct Player {
    std::string instrument;  // a name from the table in Instruments.cpp, or "drums"
    double pan = 0;          // -1 left to 1 right
    double room = 0.25;      // fraction sent to the reverb
};

// The clip is exactly this long, so allow some seconds for the last notes to fade.
Clip Play(const std::string& soundfont, const Player& player, std::vector<Strike> strikes, double seconds);

// The MIDI key of a drum such as "kick". Throws if the name is unknown.
int DrumKey(const std::string& name);
