// Plays music, effects and loops by clip name ("kitchen/sizzle", see SoundClips.h). Without an audio device
// everything works silently.
//
// The volume of a clip is a factor: 1 is as recorded. The volume of a group is in dB: 0 changes nothing, -80 is
// silent. The groups are "MusicVol" (music), "SoundVol" (effects), "LoopVol" (looping effects, in addition to
// their own group) and "Master" (everything).
#pragma once
#include <SDL2/SDL_mixer.h>

#include <array>
#include <cstdint>
#include <deque>
#include <filesystem>
#include <functional>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "platform/sound/SoundClips.h"

class Sound {
  public:
    Sound();
    Sound(const Sound&) = delete;

    // Plays an effect. Effects may overlap, but the same one starts only once per step (1/60 s).
    void PlayOnce(std::string_view clip, float volume = 1);

    // Chooses the song for PlayMusic. Stops the previous one, unless it is the same.
    void SetMusic(std::string_view clip, bool loop = true);
    // Resumes after a pause. Otherwise starts with the musical phrase in which the song last stopped, or from the
    // beginning if the phrase length of the song is unknown.
    void PlayMusic();
    void StopMusic();                  // fades out; PlayMusic starts it again
    void SetMusicPaused(bool paused);  // false: resumes
    bool IsMusicPlaying() const;
    const std::string& MusicClip() const { return songName; }

    void SetVolume(std::string_view group, float decibels);
    float Volume(std::string_view group) const;
    // Pauses or resumes all sounds when the game goes to the background or returns. Music that was paused before
    // stays paused.
    void SetAllPaused(bool paused);

    bool HasClip(std::string_view clip) const { return clips.Has(clip); }
    // The clip names of a list in slots.json (see SoundClips::AddFolder), by slot number; "" for an empty slot. If
    // the list is unknown, logs an error and returns no names.
    std::vector<std::string> ClipList(std::string_view list) const;
    void AddClips(const std::filesystem::path& folder) { clips.AddFolder(folder); }
    // For error messages: "; the nearest is kitchen/sizzle", or "".
    std::string SpellingHint(std::string_view wrongClip) const { return clips.SpellingHint(wrongClip); }

    // For SoundSource: plays a clip and returns an id to control it, or 0 if it can't be played. The volume
    // depends on the group ("" for none), on "Master" and, for a loop, on "LoopVol".
    int Play(std::string_view clip, float volume, bool loop, std::string_view group);
    void Stop(int playbackId);
    bool IsPlaying(int playbackId) const { return ChannelOf(playbackId) >= 0; }

    // For tests: returns the names of the clips started since the last call. PlayOnce can then repeat them in
    // the same step.
    std::vector<std::string> TakePlayedClips();

  private:
    struct Channel {
        int playbackId = 0;
        float volume = 1;
        std::string group;
        bool loop = false;
    };
    bool CheckClip(std::string_view clip) const;  // logs an error if the clip is unknown
    void RecordPlayed(const std::string& clip);
    int PickChannel() const;              // if all are busy, that of the oldest effect that doesn't loop
    int ChannelOf(int playbackId) const;  // -1 if the clip has ended
    int MixerVolume(std::string_view group, float volume, bool loop = false) const;  // MIX_MAX_VOLUME: as recorded
    void ApplyEffectVolumes();
    void RememberMusicPosition();
    void UpdateMusicVolume();  // called every step: fades to the set volume, or to silence and then pauses the song

    SoundClips clips;
    // By group, in dB.
    std::map<std::string, float, std::less<>> groupVolumes{
        {"Master", 0.f}, {"MusicVol", 0.f}, {"SoundVol", 0.f}, {"LoopVol", 0.f}};
    std::array<Channel, 64> channels;
    int lastPlaybackId = 0;
    bool allPaused = false;

    std::string songName;
    Mix_Music* song = nullptr;
    bool musicLoops = true;
    bool musicStarted = false;
    bool musicPaused = false;                         // or fading out for a pause
    std::map<std::string, double> musicStartSeconds;  // by song: where PlayMusic starts it

    std::set<std::string> playedThisStep;  // effects that PlayOnce has already started in this step
    uint64_t lastStep = 0;                 // number of the step in which PlayOnce was last called
    std::deque<std::string> played;        // see TakePlayedClips
};

Sound& TheSound();
