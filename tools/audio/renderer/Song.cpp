#include "Song.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <stdexcept>

namespace {

// A pseudo-random number from -1 to 1. Small deviations in the timing and loudness of notes sound human. They are
// the same in every build.
double Deviation(size_t index) {
    const auto mixed = static_cast<unsigned>(index * 2654435761u) ^ static_cast<unsigned>(index * 40503u >> 3);
    return (mixed >> 8 & 0xffff) / 32767.5 - 1;
}

constexpr double FadeSeconds = 2.5;  // in which the last notes fade

Clip RenderTrack(const Song& song, const Track& track, const std::string& soundfont) {
    std::vector<TimedNote> notes;
    const double secondsPerBeat = 60 / song.tempo;
    double chordStart = -1, strumDelay = 0;
    for (size_t i = 0; i < track.notes.size(); ++i) {
        const Note& note = track.notes[i];
        strumDelay = note.start == chordStart ? strumDelay + track.strum : 0;
        chordStart = note.start;
        const double lateness = 0.003 * (1 + Deviation(i));  // up to 6 ms
        const double start = song.ToSeconds(note.start) + strumDelay + lateness;
        const double writtenEnd = song.ToSeconds(note.start + note.length);
        // A gate of 0.9 ends the note 10% early, but never by more than 10% of a beat.
        const double pause = (1 - note.gate) * std::min(writtenEnd - song.ToSeconds(note.start), secondsPerBeat);
        const double end = std::max(writtenEnd - pause, start + 0.03);
        const double loudnessDeviation = Deviation(i + 7);  // + 7: independent of the note's lateness
        const int velocity = std::clamp(note.velocity + static_cast<int>(5 * loudnessDeviation), 1, 127);
        notes.push_back({start, end, note.pitch, velocity});
    }
    return PlayNotes(soundfont, track.instrument, notes, song.ToSeconds(song.length) + FadeSeconds);
}

}

// Swing delays notes between the beats: the second eighth note starts at `swing` instead of 0.5. Eighth-note
// triplets stay even.
double Song::ToSeconds(double beat) const {
    const double whole = std::floor(beat + 1e-6), fraction = std::max(0.0, beat - whole);
    const bool isTriplet = std::abs(fraction * 3 - std::round(fraction * 3)) < 1e-6;
    const double swung = fraction < 0.5 ? fraction * 2 * swing : swing + (fraction - 0.5) * 2 * (1 - swing);
    return (whole + (isTriplet ? fraction : swung)) * 60 / tempo;
}

const Chord& Song::ChordAt(double beat) const {
    const auto next = std::find_if(chords.begin(), chords.end(),
                                   [&](const Chord& chord) { return chord.beat > beat + 1e-6; });
    if (next == chords.begin()) throw std::runtime_error("there is no chord at this note");
    return *std::prev(next);
}

Rendering RenderSong(const Song& song, const std::string& soundfont) {
    Rendering result;
    for (const Track& track : song.tracks) {
        if (track.notes.empty()) continue;
        const Clip clip = RenderTrack(song, track, soundfont);
        // The soundfont's instruments differ greatly in loudness, so each track is normalised.
        result.clip.Mix(clip, DecibelsToGain(track.level - IntegratedLoudness(clip)));
    }
    Clip& clip = result.clip;
    if (song.loops) {
        // The last notes are still fading when the song starts again. So a second copy of the song's first seconds
        // follows its end, mixed with the fading notes. After it, playback jumps back to the end of the first copy.
        const auto length = static_cast<size_t>(std::llround(song.ToSeconds(song.length) * SampleRate));
        const size_t fadeFrames = clip.Size() - length;
        for (size_t i = 0; i < fadeFrames; ++i) {
            const float gain = 1 - static_cast<float>(i) / fadeFrames;
            clip.left[length + i] = clip.left[i] + gain * clip.left[length + i];
            clip.right[length + i] = clip.right[i] + gain * clip.right[length + i];
        }
        result.loop = Loop{fadeFrames, length};
    } else {
        TrimEnd(clip);
    }
    Normalize(clip, IntegratedLoudness(clip), song.loudness);
    return result;
}
