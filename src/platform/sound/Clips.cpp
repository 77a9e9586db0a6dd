/*
 * Collects sound files under names, resolves names to clips and keeps decoded sounds. AddFolder
 * starts a thread that decodes short files ahead, while Decoded does it on demand. Both fill
 * `decoded` under `guard`, and whichever stores a file first wins.
 */
#include "platform/sound/Clips.h"

#include <SDL2/SDL_mixer.h>

#include <fstream>
#include <nlohmann/json.hpp>

#include "platform/base/Log.h"
#include "platform/base/Names.h"

namespace fs = std::filesystem;

namespace {
constexpr uintmax_t LongestDecodedAhead = 200'000;  // bytes; songs are larger and are read while they play

// Null if the file can't be decoded. That null is stored too, so the file isn't tried again. The
// audio device must be open by then, because SDL_mixer converts to its format.
Mix_Chunk* Decode(const fs::path& file) { return Mix_LoadWAV(file.c_str()); }
}

void Clips::AddFolder(const fs::path& folder) {
    if (!fs::is_directory(folder)) return LogWarning("there are no sounds in " + folder.string());
    std::vector<fs::path> shortOnes;
    for (auto& entry : fs::recursive_directory_iterator(folder)) {
        const fs::path& file = entry.path();
        if (!entry.is_regular_file() || file.extension() == ".json") continue;
        // "kitchen/sizzle.ogg" becomes "kitchen/sizzle". A later file with the same name replaces
        // the earlier one.
        files[fs::relative(file, folder).replace_extension().generic_string()] = file;
        if (entry.file_size() < LongestDecodedAhead) shortOnes.push_back(file);
    }
    // The thread owns its copy of the list but uses `this`, so the object must not move.
    decoders.emplace_back([this, shortOnes](std::stop_token stop) { DecodeAhead(stop, shortOnes); });

    std::ifstream slots(folder / "slots.json");
    if (!slots) return;
    try {
        auto json = nlohmann::json::parse(slots);
        for (auto& [name, clip] : json.at("names").items()) otherNames[name] = clip;
        for (auto& [name, clips] : json.at("lists").items()) lists[name] = clips;
    } catch (const std::exception& error) {
        LogError((folder / "slots.json").string() + ": " + error.what());
    }
}

// Follows one further name at most, and it wins over a file of the same name.
const std::string& Clips::Find(std::string_view name) const {
    static const std::string none;
    if (auto other = otherNames.find(name); other != otherNames.end()) name = other->second;
    auto file = files.find(name);
    return file == files.end() ? none : file->first;
}

std::string Clips::HintFor(std::string_view wrong) const {
    std::vector<std::string> known;
    for (auto& [name, file] : files) known.push_back(name);
    for (auto& [name, clip] : otherNames) known.push_back(name);
    return Hint(wrong, known);
}

const std::vector<std::string>* Clips::List(std::string_view name) const {
    auto list = lists.find(name);
    return list == lists.end() ? nullptr : &list->second;
}

Mix_Chunk* Clips::Decoded(const std::string& clip) {
    const fs::path& file = File(clip);
    // Held while decoding, so that the background thread can't store the same file in between.
    std::lock_guard lock(guard);
    auto [place, isNew] = decoded.try_emplace(file);
    if (isNew) place->second = Decode(file);
    return place->second;
}

void Clips::DecodeAhead(std::stop_token stop, const std::vector<fs::path>& all) {
    for (auto& file : all) {
        if (stop.stop_requested()) return;
        // Decodes before locking, so that the game doesn't wait for it.
        Mix_Chunk* chunk = Decode(file);
        std::lock_guard lock(guard);
        // An existing chunk stays, since the game may already be using it.
        if (!decoded.try_emplace(file, chunk).second) Mix_FreeChunk(chunk);  // the game was quicker
    }
}
