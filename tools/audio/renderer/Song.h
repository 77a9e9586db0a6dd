// A song as lists of notes, and its rendering. Positions and lengths in a song are in beats, which are quarter
// notes.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Harmony.h"
#include "Instruments.h"
#include "Ogg.h"

struct Note {
    double start, length;  // in beats, without swing
    int pitch, velocity;   // MIDI numbers; pitch 60 is middle C
    double gate;           // 0.9 ends the note 10% early, but never by more than 0.1 beats
};

struct Track {
    std::string name;
    Instrument instrument;
    double level = 0;    // loudness relative to the other tracks, in dB
    int centre = 64;     // a pitch: chords and bass notes stay close to it
    double gate = 0.92;  // of its notes; see Note
    double strum = 0;    // seconds between the notes of a chord
    std::vector<Note> notes;
};

struct Song {
    double tempo = 120, beatsPerBar = 4;
    double pulse = 1;       // beats between accents: 1.5 in 6/8
    double swing = 0.5;     // position of the second eighth note within a beat
    double loudness = -20;  // LUFS
    bool loops = true;
    int keyRoot = 0;  // 0 is C, 11 is B
    bool isMinor = false;
    double length = 0;  // in beats
    std::vector<Chord> chords;
    std::vector<Track> tracks;

    double ToSeconds(double beat) const;  // from the start of the song, with swing
    const Chord& ChordAt(double beat) const;
};

struct Rendering {
    Clip clip;
    std::optional<Loop> loop;  // empty if the song plays once
};
Rendering RenderSong(const Song& song, const std::string& soundfont);
