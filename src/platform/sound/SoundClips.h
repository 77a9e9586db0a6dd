// All sound clips, by name. A clip is named after its folder and file: "kitchen/sizzle", "music/map".
// "station.ogg", "station.2.ogg" ... are takes (recordings) of one clip, played in turn so that frequent sounds
// vary. Short clips are decoded in the background, so that their first use doesn't make the game stutter.
#pragma once
#include <filesystem>
#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

struct Mix_Chunk;

class SoundClips {
  public:
    // Adds every sound file below the folder. An optional slots.json there defines lists of clips that are
    // addressed by number, and the phrase lengths of songs.
    void AddFolder(const std::filesystem::path& folder);

    bool Has(std::string_view name) const { return takes.contains(name); }
    std::string SpellingHint(std::string_view wrongName) const;  // "; the nearest is kitchen/sizzle", or ""
    const std::vector<std::string>* FindList(std::string_view name) const;  // nullptr if unknown

    // The file of the current take, which DecodeNextTake changes. Songs have only one.
    const std::filesystem::path& CurrentFile(const std::string& clip) const { return takes.at(clip).front(); }
    double PhraseSeconds(const std::string& song) const;  // length of a musical phrase (see Sound::PlayMusic), or 0
    Mix_Chunk* DecodeNextTake(const std::string& clip);  // nullptr if the file is damaged

  private:
    void DecodeAhead(std::stop_token stop, const std::vector<std::filesystem::path>& files);

    // By clip. DecodeNextTake moves the take that it decodes to the front.
    std::map<std::string, std::vector<std::filesystem::path>, std::less<>> takes;
    std::map<std::string, std::vector<std::string>, std::less<>> lists;
    std::map<std::string, double> phraseSeconds;

    std::mutex decodedMutex;  // guards `decoded`, the only data that the threads share
    std::map<std::filesystem::path, Mix_Chunk*> decoded;  // by file; kept until the program ends
    std::vector<std::jthread> decoders;
};
