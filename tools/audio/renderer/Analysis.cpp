/*
 * Measures the melodies of a song and lists what is likely to sound wrong. AnalyseMelody() turns
 * one track into shares and extremes, and FindClashes() compares the tracks with each other.
 * FindFaults() joins both: clashes come first, then tracks that miss the chords too often. Drums
 * are left out of both kinds of fault.
 */
#include "Analysis.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace {
constexpr double MaxPassingNoteBeats = 0.6;  // a dissonance shorter than this is no mistake
// A track with 9 chord tones among 10 notes on strong beats just passes, and one with 8 is
// reported.
constexpr double MinChordToneShare = 0.9;
}

MelodyStatistics AnalyseMelody(const Song& song, const Track& track) {
    // In semitones above the key's root. The minor scale has both of its usual sevenths.
    static const std::vector<int> major{0, 2, 4, 5, 7, 9, 11}, minor{0, 2, 3, 5, 7, 8, 10, 11};
    const auto& scale = song.isMinor ? minor : major;
    const auto& notes = track.notes;
    if (notes.empty()) throw std::runtime_error(track.name + " has no notes");
    // The strong beats are the first one and, if an accent falls there, the middle of the bar. song.pulse is the
    // number of beats between accents.
    const double halfBar = song.beatsPerBar / 2;
    // With 4 beats and a pulse of 1, the interval is 2, so beats 0 and 2 are strong. With 6 beats
    // and a pulse of 2, the middle at 3 has no accent, and the interval is the whole bar.
    const double strongBeatInterval = std::fmod(halfBar, song.pulse) == 0 ? halfBar : song.beatsPerBar;
    int onStrongBeats = 0, chordTones = 0, inKey = 0, steps = 0, widestLeap = 0;
    int lowest = notes[0].pitch, highest = notes[0].pitch;
    for (size_t i = 0; i < notes.size(); ++i) {
        const Note& note = notes[i];
        const Chord& chord = song.ChordAt(note.start);
        const bool inChord = std::any_of(chord.intervals.begin(), chord.intervals.end(), [&](int interval) {
            // Octaves don't matter, and a negative difference works too: 48 + 7 - 67 is -12, which
            // leaves 0.
            return (chord.root + interval - note.pitch) % 12 == 0;
        });
        const int semitonesAboveRoot = (note.pitch - song.keyRoot + 120) % 12;  // + 120 keeps it positive
        // Notes of the current chord count as in key even if the scale lacks them.
        inKey += inChord || std::find(scale.begin(), scale.end(), semitonesAboveRoot) != scale.end();
        if (std::fmod(note.start, strongBeatInterval) == 0) {
            ++onStrongBeats;
            chordTones += inChord;
        }
        lowest = std::min(lowest, note.pitch);
        highest = std::max(highest, note.pitch);
        if (i) {
            const int interval = std::abs(note.pitch - notes[i - 1].pitch);
            steps += interval <= 2;
            widestLeap = std::max(widestLeap, interval);
        }
    }
    // Without anything to count, the share is 1, so a track with no notes on strong beats is not
    // reported. A single note has no intervals and gets a stepShare of 1 as well.
    const auto share = [](int count, size_t total) { return total ? static_cast<double>(count) / total : 1; };
    return {.chordToneShare = share(chordTones, onStrongBeats),
            .inKeyShare = share(inKey, notes.size()),
            .stepShare = share(steps, notes.size() - 1),
            .lowestPitch = lowest,
            .highestPitch = highest,
            .widestLeap = widestLeap};
}

std::vector<std::string> FindClashes(const Song& song) {
    std::vector<std::string> clashes;
    for (const Track& track : song.tracks)
        for (const Track& other : song.tracks) {
            if (&track >= &other || track.instrument.name == "drums" || other.instrument.name == "drums")
                continue;  // each pair is compared once
            for (const Note& note : track.notes)
                for (const Note& otherNote : other.notes) {
                    // Notes from 0 to 2 and from 1.5 to 3 overlap for 0.5 beats, which is
                    // tolerated. Notes that don't overlap give a negative length and are skipped
                    // too.
                    const double start = std::max(note.start, otherNote.start);
                    const double end = std::min(note.start + note.length, otherNote.start + otherNote.length);
                    const int distance = std::abs(note.pitch - otherNote.pitch);
                    const bool isSemitone = distance == 1 || distance == 13;  // 13: a semitone plus an octave
                    if (end - start < MaxPassingNoteBeats || !isSemitone) continue;
                    // With 4 beats per bar, a clash at beat 9 is in bar 3, since bars are counted
                    // from 1.
                    const int bar = static_cast<int>(start / song.beatsPerBar) + 1;
                    clashes.push_back("bar " + std::to_string(bar) + ": " + track.name + " clashes with " +
                                      other.name);
                }
        }
    return clashes;
}

std::vector<std::string> FindFaults(const Song& song) {
    std::vector<std::string> faults = FindClashes(song);
    // The check for notes must come before the call, because AnalyseMelody() throws on an empty
    // track.
    for (const Track& track : song.tracks)
        if (track.instrument.name != "drums" && !track.notes.empty() &&
            AnalyseMelody(song, track).chordToneShare < MinChordToneShare)
            faults.push_back(track.name + " plays too few chord tones on the strong beats");
    return faults;
}
