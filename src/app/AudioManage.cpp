/*
 * Turns list names and slot numbers into clips and passes them to TheSound(). The player's choice
 * is stored in PlayerPrefsX, while muting changes only the volumes of the groups. That is why
 * PlayAllAudio() can bring back the right state after a mute. Most methods are static and need no
 * instance; PlayExclusive() uses the instance's own SoundSource.
 */
#include "app/AudioManage.h"

#include <iterator>

#include "platform/base/Log.h"
#include "platform/base/Random.h"
#include "platform/sound/Sound.h"
#include "state/PlayerPrefsX.h"

REGISTER_COMPONENT(AudioManage);

namespace {
constexpr float FullVolume = 0, Silent = -80;  // decibels
// In the order of SoundList.
constexpr const char* SoundListNames[] = {"LstSounds", "SoundGamePlay1", "cookingSound"};

// A slot outside the list or without a clip is logged as an error, and the callers skip an empty
// name. A list of three clips has slots 0 to 2.
std::string ClipIn(const std::string& list, int slot) {
    auto clips = TheSound().ClipList(list);
    if (slot >= 0 && slot < std::ssize(clips) && !clips[static_cast<size_t>(slot)].empty())
        return clips[static_cast<size_t>(slot)];
    LogError("slots.json has no sound in slot " + std::to_string(slot) + " of " + list);
    return "";
}
std::string ClipIn(SoundList list, int slot) { return ClipIn(SoundListNames[static_cast<int>(list)], slot); }

void PlayOnce(const std::string& clip) {
    if (!clip.empty()) TheSound().PlayOnce(clip);
}

void SwitchGroup(const char* group, bool on) { TheSound().SetVolume(group, on ? FullVolume : Silent); }
}  // namespace

void AudioManage::OnCreate() {
    Singleton::OnCreate();
    _sound = node().Add<SoundSource>();
    const bool isDuplicate = Instance().Get() != this;  // if so, Singleton::OnCreate() has removed this node
    // A duplicate must leave the volumes alone, because PlayAllAudio() would undo a mute that is
    // in force.
    if (!isDuplicate) PlayAllAudio();
}

void AudioManage::PlaySound(SoundList list, int slot) { PlayOnce(ClipIn(list, slot)); }

void AudioManage::PlayExclusive(SoundList list, int slot) {
    std::string clip = ClipIn(list, slot);
    auto audio = Instance();
    // Does nothing before OnCreate() has made the source. All exclusive sounds share this one
    // source, so a new clip replaces the last.
    if (!clip.empty() && audio && audio->_sound) audio->_sound->Play(clip);
}

// Each look of a guest is also the name of a sound list.
void AudioManage::PlayGuestHello(const std::string& look) {
    PlayOnce(ClipIn(look, TheRandom().Range(7, 11)));  // slots 7 to 10
}
void AudioManage::PlayGuestThanks(const std::string& look) { PlayOnce(ClipIn(look, 2)); }
void AudioManage::PlayGuestComplaint(const std::string& look) { PlayOnce(ClipIn(look, 6)); }

void AudioManage::PlayMusic(const std::string& song) {
    TheSound().SetMusic("music/" + song);
    TheSound().PlayMusic();
}

void AudioManage::PrepareMusic(const std::string& song) {
    TheSound().SetMusic("music/" + song);
    TheSound().StopMusic();
}

void AudioManage::PlayMusicSlot(int slot) {
    std::string clip = ClipIn(SoundList::LstSounds, slot);
    // Without a clip the current song is left as it is.
    if (clip.empty()) return;
    TheSound().SetMusic(clip);
    TheSound().PlayMusic();
}

void AudioManage::PlayMapMusic() {
    constexpr int MapMusic = 9;
    // Sets the volume from the stored choice, so the song starts silently if the player has
    // switched music off.
    SwitchGroup("MusicVol", IsMusicOn());
    PlayMusicSlot(MapMusic);
}

// "MusicVol" and "SoundVol" are stored keys (on or off) and also the names of volume groups, see Sound.h.
bool AudioManage::IsMusicOn() { return PlayerPrefsX::GetBool("MusicVol", true); }
// Without a stored value, sound counts as on, just like music.
bool AudioManage::IsSoundOn() { return PlayerPrefsX::GetBool("SoundVol", true); }

void AudioManage::SettingMusic(bool on) {
    // The stored value is what later calls of PlayAllAudio() read; the volume is switched as well
    // so that the choice is heard at once.
    PlayerPrefsX::SetBool("MusicVol", on);
    SwitchGroup("MusicVol", on);
}

void AudioManage::SettingSound(bool on) {
    PlayerPrefsX::SetBool("SoundVol", on);
    SwitchGroup("SoundVol", on);
}

void AudioManage::PlayAllAudio() {
    SwitchGroup("MusicVol", IsMusicOn());
    SwitchGroup("SoundVol", IsSoundOn());
    // Loops have no stored choice of their own, so this group is simply opened. They still follow
    // "SoundVol", and stay silent if the player has switched sounds off.
    SwitchGroup("LoopVol", true);
}

// Looping sounds are muted, too, because they also belong to the group "SoundVol".
void AudioManage::MuteAllAudio() {
    SwitchGroup("MusicVol", false);
    SwitchGroup("SoundVol", false);
}

// PlayMapMusic() and SettingMusic() can undo the first of these mutes, but "LoopVol" opens again
// only in PlayAllAudio().
void AudioManage::MuteMusicAndLoops() {
    SwitchGroup("MusicVol", false);
    SwitchGroup("LoopVol", false);
}
