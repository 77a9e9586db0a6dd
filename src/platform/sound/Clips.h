// The sound files by name. A clip is called like its file and folder: "kitchen/sizzle", "music/map".
// "station.ogg", "station.2.ogg" ... are takes of one clip, played in turn: what is heard often never sounds the same
// twice. Short ones are decoded in the background, so that the first pan of a shift does not make the game stutter.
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
    // are addressed by number, further names of single clips and the phrases of songs.
    void AddFolder(const std::filesystem::path& folder);

    const std::string& Find(std::string_view name) const;  // as its file is called; "" when there is none
    std::string HintFor(std::string_view wrong) const;     // "; the nearest is kitchen/sizzle", or ""
    const std::vector<std::string>* List(std::string_view name) const;

    const std::filesystem::path& File(const std::string& clip) const { return takes.at(clip).front(); }
    double Phrase(const std::string& song) const;  // seconds between the places where it may begin; 0: at its start only
    Mix_Chunk* DecodeNextTake(const std::string& clip);  // none if the file is damaged

  private:
    void DecodeAhead(std::stop_token stop, const std::vector<std::filesystem::path>& all);

    std::map<std::string, std::vector<std::filesystem::path>, std::less<>> takes;
    std::map<std::string, std::string, std::less<>> otherNames;
    std::map<std::string, std::vector<std::string>, std::less<>> lists;
    std::map<std::string, double> phrases;

    std::mutex guard;  // of `decoded`, the one thing that the threads share
    std::map<std::filesystem::path, Mix_Chunk*> decoded;
    std::vector<std::jthread> decoders;
};
