#include "platform/sound/Sound.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <cmath>
#include <utility>

#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/scene/Stage.h"

namespace {
constexpr int SampleRate = 44100;   // of all our files; the loop points of songs are in samples at this rate
constexpr int BufferFrames = 1024;  // samples; causes a latency of about 1/40 s
constexpr int FadeOutMilliseconds = 30;  // an abrupt stop would click
constexpr int MusicFadeMilliseconds = 300;
constexpr size_t MaxRecordedClips = 1000;  // for TakePlayedClips, which only tests call
enum ChannelGroup { Once, Loop };          // SDL_mixer's channel groups; unrelated to the volume groups

bool OpenDevice(const char* driver) {
    if (driver) SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, driver, SDL_HINT_OVERRIDE);
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
    if (Mix_OpenAudioDevice(SampleRate, MIX_DEFAULT_FORMAT, 2, BufferFrames, nullptr, 0) == 0) return true;
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return false;
}
}

Sound& TheSound() {
    static Sound& sound = *[] {  // never freed: nodes may still stop their clips while the program ends
        auto* created = new Sound;
        created->AddClips(TheDevice().AssetFolder() / "sounds");
        return created;
    }();
    return sound;
}

Sound::Sound() {
    Mix_Init(MIX_INIT_OGG);  // before the threads that decode clips start: otherwise they would race to do it
    if (!OpenDevice(nullptr)) {
        LogWarning(std::string("no audio device, so the game is silent: ") + SDL_GetError());
        if (!OpenDevice("dummy")) LogError(std::string("SDL's dummy audio driver failed: ") + SDL_GetError());
    }
    Mix_AllocateChannels(static_cast<int>(channels.size()));
    TheStage().EachStep(Stage::Phase::AfterUpdates, [this] { UpdateMusicVolume(); });
}

bool Sound::CheckClip(std::string_view clip) const {
    if (HasClip(clip)) return true;
    LogError("no sound " + std::string(clip) + clips.SpellingHint(clip));
    return false;
}

void Sound::RecordPlayed(const std::string& clip) {
    if (played.size() == MaxRecordedClips) played.pop_front();
    played.push_back(clip);
}

std::vector<std::string> Sound::TakePlayedClips() {
    playedThisStep.clear();
    auto clipNames = std::exchange(played, {});
    return {clipNames.begin(), clipNames.end()};
}

std::vector<std::string> Sound::ClipList(std::string_view list) const {
    if (auto* found = clips.FindList(list)) return *found;
    LogError("there is no sound list " + std::string(list));
    return {};
}

// Effects

void Sound::PlayOnce(std::string_view clip, float volume) {
    if (std::exchange(lastStep, TheStage().stepCount) != TheStage().stepCount) playedThisStep.clear();
    if (playedThisStep.emplace(clip).second) Play(clip, volume, /*loop=*/false, "SoundVol");
}

int Sound::Play(std::string_view clip, float volume, bool loop, std::string_view group) {
    if (!CheckClip(clip)) return 0;
    const std::string name(clip);
    RecordPlayed(name);
    Mix_Chunk* chunk = clips.DecodeNextTake(name);  // a clip can have several recordings, played in turn
    if (!chunk) LogError("the sound " + name + " cannot be read");
    int channel = PickChannel();
    if (!chunk || channel < 0) return 0;

    channels[static_cast<size_t>(channel)] = {
        .playbackId = ++lastPlaybackId, .volume = volume, .group = std::string(group), .loop = loop};
    Mix_HaltChannel(channel);  // if all channels are busy, this stops the oldest effect
    Mix_GroupChannel(channel, loop ? Loop : Once);
    Mix_Volume(channel, MixerVolume(group, volume, loop));
    Mix_PlayChannel(channel, chunk, loop ? -1 : 0);  // the number of repetitions; -1: endless
    if (allPaused) Mix_Pause(channel);
    return lastPlaybackId;
}

int Sound::PickChannel() const {
    int channel = Mix_GroupAvailable(-1);                   // -1: of any group
    return channel >= 0 ? channel : Mix_GroupOldest(Once);  // -1 if all channels play loops
}

int Sound::ChannelOf(int playbackId) const {
    if (playbackId == 0) return -1;
    for (size_t i = 0; i < channels.size(); ++i)
        if (channels[i].playbackId == playbackId)
            return Mix_Playing(static_cast<int>(i)) ? static_cast<int>(i) : -1;
    return -1;
}

void Sound::Stop(int playbackId) {
    int channel = ChannelOf(playbackId);
    if (channel < 0) return;
    channels[static_cast<size_t>(channel)].playbackId = 0;
    Mix_GroupChannel(channel, Once);  // new effects may take the channel while it fades
    constexpr int OnlyQuery = -1;
    if (Mix_Volume(channel, OnlyQuery) == 0)
        Mix_HaltChannel(channel);  // SDL_mixer never ends a muted one by fading
    else Mix_FadeOutChannel(channel, FadeOutMilliseconds);
}

// Music

void Sound::SetMusic(std::string_view clip, bool loop) {
    if (!CheckClip(clip)) return;
    musicLoops = loop;
    if (clip == songName) return;
    RememberMusicPosition();
    Mix_HaltMusic();
    if (song) Mix_FreeMusic(song);
    songName = clip;
    musicStarted = musicPaused = false;
    song = Mix_LoadMUS(clips.CurrentFile(songName).c_str());
    if (!song) LogError("the song " + songName + " cannot be read: " + Mix_GetError());
}

void Sound::PlayMusic() {
    if (!song || IsMusicPlaying()) return;
    if (musicStarted && musicPaused) return SetMusicPaused(false);  // resumes
    Mix_HaltMusic();  // otherwise SDL_mixer blocks until the previous fade-out has ended
    Mix_VolumeMusic(MixerVolume("MusicVol", 1));
    // Mix_PlayMusic takes no start position, hence this function with a fade-in of 0 ms. The second argument counts
    // how often the song is played (-1: endlessly), not its repetitions as in Mix_PlayChannel.
    musicStarted = Mix_FadeInMusicPos(song, musicLoops ? -1 : 1, 0, musicStartSeconds[songName]) == 0;
    musicPaused = false;
    if (allPaused) Mix_PauseMusic();
    RecordPlayed(songName);
}

// Rounds down to the start of a musical phrase, where PlayMusic will start this song the next time. Songs without
// a known phrase length always start at the beginning.
void Sound::RememberMusicPosition() {
    double phrase = clips.PhraseSeconds(songName);
    if (musicStarted && phrase > 0)
        musicStartSeconds[songName] = std::floor(Mix_GetMusicPosition(song) / phrase) * phrase;
}

void Sound::StopMusic() {
    RememberMusicPosition();
    if (musicPaused || allPaused) Mix_HaltMusic();  // a paused song would never finish fading out
    else Mix_FadeOutMusic(MusicFadeMilliseconds);
    musicStarted = musicPaused = false;
}

void Sound::SetMusicPaused(bool paused) {
    if (!musicStarted) return;
    musicPaused = paused;  // UpdateMusicVolume now fades the song out and pauses it, or fades it in
    if (allPaused) Mix_PauseMusic();
    else if (!paused) Mix_ResumeMusic();
}

bool Sound::IsMusicPlaying() const { return musicStarted && !musicPaused && Mix_PlayingMusic(); }

void Sound::SetAllPaused(bool paused) {
    allPaused = paused;
    constexpr int AllChannels = -1;
    if (paused) Mix_Pause(AllChannels);
    else Mix_Resume(AllChannels);
    SetMusicPaused(musicPaused);  // applies `allPaused` to the music
}

// Volumes

int Sound::MixerVolume(std::string_view group, float volume, bool loop) const {
    constexpr float SilentDecibels = -80;
    float decibels = groupVolumes.at("Master") + (loop ? groupVolumes.at("LoopVol") : 0);
    if (!group.empty()) decibels += Volume(group);
    if (decibels <= SilentDecibels) return 0;
    return static_cast<int>(std::lround(MIX_MAX_VOLUME * volume * std::pow(10.f, decibels / 20)));
}

void Sound::SetVolume(std::string_view group, float decibels) {
    auto found = groupVolumes.find(group);
    if (found == groupVolumes.end()) return LogError("there is no volume group " + std::string(group));
    found->second = decibels;
    ApplyEffectVolumes();  // the music follows in UpdateMusicVolume
}

float Sound::Volume(std::string_view group) const {
    auto found = groupVolumes.find(group);
    if (found != groupVolumes.end()) return found->second;
    LogError("there is no volume group " + std::string(group));
    return 0;
}

void Sound::UpdateMusicVolume() {
    constexpr auto MaxChange = static_cast<int>(MIX_MAX_VOLUME * StepSeconds * 1000 / MusicFadeMilliseconds);
    constexpr int OnlyQuery = -1;
    int current = Mix_VolumeMusic(OnlyQuery), target = musicPaused ? 0 : MixerVolume("MusicVol", 1);
    if (current != target) Mix_VolumeMusic(current + std::clamp(target - current, -MaxChange, MaxChange));
    else if (musicPaused) Mix_PauseMusic();
}

void Sound::ApplyEffectVolumes() {
    for (size_t i = 0; i < channels.size(); ++i)
        if (auto& [playbackId, volume, group, loop] = channels[i]; playbackId)
            Mix_Volume(static_cast<int>(i), MixerVolume(group, volume, loop));
}
