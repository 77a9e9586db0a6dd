// The sound files by name. A clip is called like its file and folder: "kitchen/sizzle", "music/map".
// Short ones are decoded in the background, so that the first pan of a shift does not make the game stutter.
#pragma once
#include <filesystem>
#include <map>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

struct Mix_Chunk;

class Clips {
  public:
    // Every sound below the folder becomes a clip. Its slots.json, if there is one, tells lists of clips that
    // are addressed by number and further names of single clips.
    void AddFolder(const std::filesystem::path& folder);

    const std::string& Find(std::string_view name) const;  // as its file is called; "" when there is none
    std::string HintFor(std::string_view wrong) const;     // "; the nearest is kitchen/sizzle", or ""
    const std::vector<std::string>* List(std::string_view name) const;

    const std::filesystem::path& File(const std::string& clip) const { return files.at(clip); }
    Mix_Chunk* Decoded(const std::string& clip);  // none if the file is damaged

  private:
    void DecodeAhead(std::stop_token stop, const std::vector<std::filesystem::path>& all);

    std::map<std::string, std::filesystem::path, std::less<>> files;
    std::map<std::string, std::string, std::less<>> otherNames;
    std::map<std::string, std::vector<std::string>, std::less<>> lists;

    std::mutex guard;  // of `decoded`, the one thing that the threads share
    std::map<std::filesystem::path, Mix_Chunk*> decoded;
    std::vector<std::jthread> decoders;
};
