// A piece of music as a list of notes, and its rendering.
#pragma once

#include <string>
#include <vector>

#include "Harmony.h"
#include "Instruments.h"
#include "Ogg.h"

struct Note {
    double start, length;  // quarter notes, as written
    int key, velocity;
    double gate;  // 1 - gate is the pause before the next note, in quarter notes; shorter after short notes
};

struct Track {
    std::string name;
    Player player;
    double level = 0;    // loudness relative to the other tracks, in dB
    int around = 64;     // chords and bass notes stay close to this key
    double gate = 0.92;  // see Note
    double strum = 0;    // seconds between the notes of a chord
    std::vector<Note> notes;
};

struct Song {
    double tempo = 120, beatsPerBar = 4;
    double pulse = 1;    // quarter notes between accents: 1.5 in 6/8
    double swing = 0.5;  // position of the second eighth note within a beat; triplets stay even
    double loudness = -20;
    bool loops = true;
    int keyRoot = 0;
    bool minor = false;
    double beats = 0;
    std::vector<Chord> chords;
    std::vector<Track> tracks;

    double Seconds(double beat) const;
    const Chord& ChordAt(double beat) const;
};

struct Rendering {
    Clip clip;
    std::optional<Loop> loop;
};
Rendering RenderSong(const Song& song, const std::string& soundfont);
