// render SOUNDFONT INPUT OUTPUT.ogg [TAKE]   renders one sound from a .song or .fx file
// render check SONG...                       prints statistics on the melodies of songs, and where tracks clash
//
// TAKE, from 1, selects a version of an effect. The game plays the versions in turn.
#include <malloc.h>

#include <cmath>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <optional>
#include <sstream>
#include <stdexcept>
#include <string>
#include <vector>

#include "Analysis.h"
#include "Effect.h"
#include "SongParser.h"

namespace {

constexpr double SongQuality = 0.3, EffectQuality = 0.4;  // of the Vorbis encoder, from -0.1 to 1

std::string ReadFile(const std::string& path) {
    std::ifstream in(path);
    if (!in) throw std::runtime_error("cannot read the file");
    std::ostringstream text;
    text << in.rdbuf();
    return text.str();
}

std::string FileName(const std::string& path) { return std::filesystem::path(path).filename(); }

void PrintStatistics(const std::string& path) {
    const auto song = ParseSong(ReadFile(path));
    std::printf("%s: %.0f beats, %.1f s\n", FileName(path).c_str(), song.length, song.ToSeconds(song.length));
    for (const auto& track : song.tracks) {
        if (track.instrument.name == "drums" || track.notes.empty()) continue;
        const auto statistics = AnalyseMelody(song, track);
        std::printf(
            "  %-10s chord tones %3.0f%%  in key %3.0f%%  steps %3.0f%%  pitches %d-%d  widest leap %d\n",
            track.name.c_str(), 100 * statistics.chordToneShare, 100 * statistics.inKeyShare,
            100 * statistics.stepShare, statistics.lowestPitch, statistics.highestPitch, statistics.widestLeap);
    }
    for (const auto& clash : FindClashes(song)) std::printf("  %s\n", clash.c_str());
}

// Throws if a sound misses its target loudness or clicks when it loops, so that it is not written. Normalize() leaves
// a sound softer than its target if the peaks would otherwise be too loud.
void CheckSound(const Clip& clip, double loudness, double targetLoudness, std::optional<Loop> loop) {
    char message[80];
    std::snprintf(message, sizeof message, "the loudness is %.1f LUFS instead of %.1f: make the peaks softer",
                  loudness, targetLoudness);
    if (std::abs(loudness - targetLoudness) > 0.5) throw std::runtime_error(message);
    if (loop && !LoopsWithoutClick(clip, loop->start, loop->start + loop->length))
        throw std::runtime_error("the end of the loop does not meet its start");
}

void RenderSongFile(const std::string& soundfont, const std::string& input, const std::string& output) {
    const Song song = ParseSong(ReadFile(input));
    if (const auto faults = FindFaults(song); !faults.empty()) throw std::runtime_error(faults.front());
    const auto [clip, loop] = RenderSong(song, soundfont);
    CheckSound(clip, IntegratedLoudness(clip), song.loudness, loop);
    WriteOgg(output, clip, SongQuality, loop);
}

void RenderEffectFile(const std::string& soundfont, const std::string& input, const std::string& output,
                      int take) {
    const Effect effect = ParseEffect(ReadFile(input), take);
    const Clip clip = RenderEffect(effect, soundfont);
    CheckSound(clip, MaxMomentaryLoudness(clip), effect.loudness,
               effect.loopSeconds > 0 ? std::optional(Loop{0, clip.Size()}) : std::nullopt);
    // The game repeats a looping effect as a whole, so the file needs no loop section.
    WriteOgg(output, clip, EffectQuality, std::nullopt);
}

}

int main(int argumentCount, char** arguments) {
    // Keeps freed memory instead of returning it to the system. This saves time, because clips are large.
    mallopt(M_MMAP_MAX, 0);
    mallopt(M_TRIM_THRESHOLD, 2'000'000'000);
    const std::vector<std::string> args(arguments + 1, arguments + argumentCount);
    std::string input;  // for error messages
    try {
        if (args.size() >= 2 && args[0] == "check") {
            for (size_t i = 1; i < args.size(); ++i) PrintStatistics(input = args[i]);
        } else if (args.size() == 3 || args.size() == 4) {
            input = args[1];
            if (std::filesystem::path(input).extension() == ".song") RenderSongFile(args[0], input, args[2]);
            else RenderEffectFile(args[0], input, args[2], args.size() == 4 ? std::stoi(args[3]) : 1);
        } else {
            std::cerr << "Usage: render SOUNDFONT INPUT OUTPUT.ogg [TAKE] | render check SONG...\n";
            return 2;
        }
    } catch (const std::exception& error) {
        std::cerr << input << ": " << error.what() << '\n';
        return 1;
    }
}
