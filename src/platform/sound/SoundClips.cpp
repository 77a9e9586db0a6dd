/*
 * Indexes sound files by clip name and decodes them with SDL_mixer. AddFolder fills the index on
 * the calling thread and starts a thread that decodes the short files into `decoded`;
 * DecodeNextTake looks in the same map and decodes what is not there yet. The index itself has no
 * lock, so each thread works on its own copy of a file list.
 */
#include "platform/sound/SoundClips.h"

#include <SDL2/SDL_mixer.h>

#include <algorithm>
#include <exception>
#include <fstream>
#include <nlohmann/json.hpp>
#include <utility>

#include "platform/base/Log.h"
#include "platform/base/Names.h"

namespace fs = std::filesystem;

namespace {
// A file size. Larger files are songs, which are decoded while they play.
constexpr uintmax_t MaxDecodedAheadBytes = 200'000;

Mix_Chunk* Decode(const fs::path& file) { return Mix_LoadWAV(file.c_str()); }
}

void SoundClips::AddFolder(const fs::path& folder) {
    if (!fs::is_directory(folder)) return LogWarning("there is no sound folder " + folder.string());
    decltype(takes) newTakes;
    std::vector<fs::path> shortFiles;
    for (auto& entry : fs::recursive_directory_iterator(folder)) {
        const fs::path& file = entry.path();
        if (!entry.is_regular_file() || file.extension() == ".json") continue;
        // "station.2.ogg" is the second take (recording) of the clip "station".
        fs::path clip = fs::relative(file, folder).replace_extension().replace_extension();
        // The name has forward slashes on every platform: "kitchen/station.2.ogg" loses ".ogg",
        // then ".2", and becomes "kitchen/station".
        newTakes[clip.generic_string()].push_back(file);
        if (entry.file_size() < MaxDecodedAheadBytes) shortFiles.push_back(file);
    }
    newTakes.merge(takes);  // the new folder's clips replace those of the same name
    takes = std::move(newTakes);
    decoders.emplace_back([this, shortFiles](std::stop_token stop) {
        DecodeAhead(stop, shortFiles);
        SDL_TLSCleanup();  // frees SDL's error state of this thread
    });

    std::ifstream slots(folder / "slots.json");
    if (!slots) return;
    // `at` throws if a key is missing, so slots.json needs both "lists" and "phrases". Lists
    // stored before an error stay in use.
    try {
        auto json = nlohmann::json::parse(slots);
        for (auto& [name, clips] : json.at("lists").items()) lists[name] = clips;
        for (auto& [song, seconds] : json.at("phrases").items()) phraseSeconds[song] = seconds;
    } catch (const std::exception& error) {
        LogError((folder / "slots.json").string() + ": " + error.what());
    }
}

std::string SoundClips::SpellingHint(std::string_view wrongName) const {
    return ::SpellingHint(wrongName, KeysOf(takes));
}

const std::vector<std::string>* SoundClips::FindList(std::string_view name) const {
    auto list = lists.find(name);
    return list == lists.end() ? nullptr : &list->second;
}

double SoundClips::PhraseSeconds(const std::string& song) const {
    auto found = phraseSeconds.find(song);
    return found == phraseSeconds.end() ? 0 : found->second;
}

// The clip must exist, or `at` throws; Sound::Play checks this first. The rotation comes before
// the choice: takes A, B, C become B, C, A, and B is played. A single take stays in place.
Mix_Chunk* SoundClips::DecodeNextTake(const std::string& clip) {
    std::ranges::rotate(takes.at(clip), takes.at(clip).begin() + 1);
    const fs::path& file = CurrentFile(clip);
    std::lock_guard lock(decodedMutex);
    auto [entry, isNew] = decoded.try_emplace(file);
    // A failed decode leaves nullptr in the map, so a damaged file is not tried again.
    if (isNew) entry->second = Decode(file);
    return entry->second;
}

void SoundClips::DecodeAhead(std::stop_token stop, const std::vector<fs::path>& files) {
    for (auto& file : files) {
        if (stop.stop_requested()) return;
        // Decodes without the lock, so that DecodeNextTake need not wait for a whole file.
        Mix_Chunk* chunk = Decode(file);
        std::lock_guard lock(decodedMutex);
        // The game may have decoded it in the meantime.
        if (!decoded.try_emplace(file, chunk).second) Mix_FreeChunk(chunk);
    }
}
