// render SOUNDFONT INPUT OUTPUT.ogg [TAKE]   renders one sound from a .song or .fx text
// render check SONG...                       prints statistics on every track
#include <malloc.h>

#include <cstdio>
#include <exception>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <sstream>

#include "Effect.h"
#include "Review.h"
#include "Score.h"

namespace {

std::string Read(const std::string& path) {
    std::ifstream in(path);
    if (!in) throw std::runtime_error("cannot read the file");
    std::ostringstream text;
    text << in.rdbuf();
    return text.str();
}

std::string FileName(const std::string& path) { return std::filesystem::path(path).filename(); }

void Check(const std::string& path) {
    const auto song = ParseSong(Read(path));
    std::printf("%s: %.0f beats, %.1f s\n", FileName(path).c_str(), song.beats, song.Seconds(song.beats));
    for (const auto& track : song.tracks) {
        if (track.player.instrument == "drums" || track.notes.empty()) continue;
        const auto review = ReviewOf(song, track);
        std::printf(
            "  %-10s chord tones %3.0f%%  in key %3.0f%%  steps %3.0f%%  keys %d-%d  widest leap %d\n",
            track.name.c_str(), 100 * review.chordToneShare, 100 * review.inKeyShare, 100 * review.stepShare,
            review.lowest, review.highest, review.widestLeap);
    }
    for (const auto& clash : Clashes(song)) std::printf("  %s\n", clash.c_str());
}

// Throws if a sound breaks the rules of content/audio/guide.md, so that it is not written.
void CheckSound(const Clip& clip, double loudness, double wanted, std::optional<Loop> loop) {
    char text[80];
    std::snprintf(text, sizeof text, "the loudness is %.1f LUFS instead of %.1f: flatten the peaks", loudness,
                  wanted);
    if (std::abs(loudness - wanted) > 0.5) throw std::runtime_error(text);
    if (loop && !Joins(clip, loop->start, loop->start + loop->length))
        throw std::runtime_error("the end of the loop does not meet its start");
}

void RenderSongFile(const std::string& soundfont, const std::string& input, const std::string& output) {
    const Song song = ParseSong(Read(input));
    for (const auto& fault : Faults(song)) throw std::runtime_error(fault);
    const auto [clip, loop] = RenderSong(song, soundfont);
    CheckSound(clip, LongLoudness(clip), song.loudness, loop);
    WriteOgg(output, clip, 0.3, loop);
}

void RenderEffectFile(const std::string& soundfont, const std::string& input, const std::string& output,
                      int take) {
    const Effect effect = ParseEffect(Read(input), take);
    const Clip clip = RenderEffect(effect, soundfont);
    CheckSound(clip, BurstLoudness(clip), effect.loudness,
               effect.loop > 0 ? std::optional(Loop{0, clip.Size()}) : std::nullopt);
    WriteOgg(output, clip, 0.4, std::nullopt);
}

}

int main(int argumentCount, char** arguments) {
    // Keeps freed memory instead of returning it to the system. With so many large clips, this halves the run time.
    mallopt(M_MMAP_MAX, 0), mallopt(M_TRIM_THRESHOLD, 2'000'000'000);
    const std::vector<std::string> args(arguments + 1, arguments + argumentCount);
    std::string current;
    try {
        if (args.size() >= 2 && args[0] == "check") {
            for (size_t i = 1; i < args.size(); ++i) Check(current = args[i]);
        } else if (args.size() == 3 || args.size() == 4) {
            current = args[1];
            if (std::filesystem::path(current).extension() == ".song")
                RenderSongFile(args[0], current, args[2]);
            else RenderEffectFile(args[0], current, args[2], args.size() == 4 ? std::stoi(args[3]) : 1);
        } else {
            std::cerr << "usage: render SOUNDFONT INPUT OUTPUT.ogg [TAKE] | render check SONG...\n";
            return 2;
        }
    } catch (const std::exception& error) {
        std::cerr << current << ": " << error.what() << '\n';
        return 1;
    }
}
