#include "Song.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace {

// Small deviations from -1 to 1 that make the playing sound human. They are the same in every build.
double Deviation(size_t index) {
    const auto mixed = static_cast<unsigned>(index * 2654435761u) ^ static_cast<unsigned>(index * 40503u >> 3);
    return (mixed >> 8 & 0xffff) / 32767.5 - 1;
}

constexpr double FadeSeconds = 2.5;

Clip RenderTrack(const Song& song, const Track& track, const std::string& soundfont) {
    std::vector<Strike> strikes;
    double chordStart = -1, spread = 0;
    for (size_t i = 0; i < track.notes.size(); ++i) {
        const Note& note = track.notes[i];
        spread = note.start == chordStart ? spread + track.strum : 0;
        chordStart = note.start;
        const double start = song.Seconds(note.start) + spread + 0.003 * (1 + Deviation(i));
        const double next = song.Seconds(note.start + note.length);
        const double gap = (1 - note.gate) * std::min(next - song.Seconds(note.start), 60 / song.tempo);
        const double end = std::max(next - gap, start + 0.03);
        const int velocity = std::clamp(note.velocity + static_cast<int>(5 * Deviation(i + 7)), 1, 127);
        strikes.push_back({start, end, note.key, velocity});
    }
    return Play(soundfont, track.player, strikes, song.Seconds(song.beats) + FadeSeconds);
}

}

double Song::Seconds(double beat) const {
    const double whole = std::floor(beat + 1e-6), fraction = std::max(0.0, beat - whole);
    const bool triplet = std::abs(fraction * 3 - std::round(fraction * 3)) < 1e-6;
    const double position = fraction < 0.5 ? fraction * 2 * swing : swing + (fraction - 0.5) * 2 * (1 - swing);
    return (whole + (triplet ? fraction : position)) * 60 / tempo;
}

const Chord& Song::ChordAt(double beat) const {
    const auto after = std::find_if(chords.begin(), chords.end(),
                                    [&](const Chord& chord) { return chord.beat > beat + 1e-6; });
    if (after == chords.begin()) throw std::runtime_error("no chord here");
    return *std::prev(after);
}

Rendering RenderSong(const Song& song, const std::string& soundfont) {
    Rendering result;
    for (const Track& track : song.tracks) {
        if (track.notes.empty()) continue;
        const Clip clip = RenderTrack(song, track, soundfont);
        // The instruments of a soundfont differ by up to 20 dB, so every track is measured and levelled.
        result.clip.Add(clip, Ratio(track.level - LongLoudness(clip)));
    }
    Clip& clip = result.clip;
    if (song.loops) {
        // The last notes ring on into the first seconds of the repeat. So these seconds are stored twice: without
        // the ringing at the start of the song, and with it at the end of the section that repeats.
        const auto length = static_cast<size_t>(std::llround(song.Seconds(song.beats) * SampleRate));
        const size_t fade = clip.Size() - length;
        for (size_t i = 0; i < fade; ++i) {
            const float gain = 1 - static_cast<float>(i) / fade;
            clip.left[length + i] = clip.left[i] + gain * clip.left[length + i];
            clip.right[length + i] = clip.right[i] + gain * clip.right[length + i];
        }
        result.loop = Loop{fade, length};
    } else {
        TrimEnd(clip);
    }
    Level(clip, LongLoudness(clip), song.loudness);
    return result;
}
