// Music, effects and loops by clip name ("kitchen/sizzle", see Clips.h). Works silently where there is no
// device. Volumes are in dB, 0 as recorded, -80 silent, for the groups "MusicVol" (the music), "SoundVol"
// (effects), "LoopVol" (those effects that loop, also obeying their own group) and "Master" (all). They are never
// stored here.
#pragma once
#include <SDL2/SDL_mixer.h>

#include <array>
#include <deque>
#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "platform/sound/Clips.h"

class Sound {
  public:
    Sound();
    Sound(const Sound&) = delete;

    // An effect; effects overlap, but one that is asked for twice in a step plays once.
    void PlayOnce(std::string_view clip, float volume = 1);

    void SetMusic(std::string_view clip, bool loop = true);  // loads it stopped; the same one goes on playing
    void PlayMusic();  // from where it was paused, or from the phrase in which it stopped last time
    void StopMusic();
    void PauseMusic(bool paused);
    bool IsMusicPlaying() const;
    const std::string& Music() const { return music; }

    void SetVolume(std::string_view group, float decibels);
    float Volume(std::string_view group) const;
    void PauseAll(bool paused);  // the game went to the background

    bool HasClip(std::string_view clip) const { return !clips.Find(clip).empty(); }
    std::vector<std::string> ClipList(std::string_view list) const;  // by slot; "" in slots without a sound
    void AddClips(const std::filesystem::path& folder) { clips.AddFolder(folder); }
    std::string HintFor(std::string_view wrongClip) const { return clips.HintFor(wrongClip); }

    // One clip under control, for SoundSource. The number is 0 when nothing plays; group "" obeys Master
    // only.
    int Play(std::string_view clip, float volume, bool loop, std::string_view group);
    void Stop(int playing);
    bool IsPlaying(int playing) const { return ChannelOf(playing) >= 0; }

    std::vector<std::string> TakePlayed();  // what was started since the last call; for tests

  private:
    struct Channel {
        int playing = 0;
        float volume = 1;
        std::string group;
        bool loop = false;
    };
    const std::string& Find(std::string_view clip) const;  // tells of a missing one
    void Note(const std::string& clip);
    int FreeChannel() const;
    int ChannelOf(int playing) const;
    int Loudness(std::string_view group, float volume, bool loop = false) const;  // as the mixer counts it
    void ApplyVolumes();
    void RememberPhrase();
    void FadeMusic();  // each step, towards the volume that is set; a pause begins when it is silent

    Clips clips;
    std::map<std::string, float, std::less<>> decibels{
        {"Master", 0.f}, {"MusicVol", 0.f}, {"SoundVol", 0.f}, {"LoopVol", 0.f}};
    std::array<Channel, 64> channels;
    int lastPlaying = 0;
    bool allPaused = false;

    std::string music;
    Mix_Music* song = nullptr;
    bool musicLoops = true;
    bool musicStarted = false;
    bool musicPaused = false;
    std::map<std::string, double> beginsAt;  // seconds, by song

    std::set<std::string> ofThisStep;  // effects, so that none plays twice
    uint64_t lastStep = 0;
    std::deque<std::string> played;
};

Sound& TheSound();
