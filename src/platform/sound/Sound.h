// Music, effects and loops. Works silently where there is no sound device.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "platform/scene/Component.h"

class Sound {
  public:
    // Effects by file name ("kitchen/sizzle"); they overlap. Volume 0 to 1 on top of the group's.
    void PlayOnce(std::string_view clip, float volume = 1);
    void SetMusic(std::string_view clip);  // loads it stopped; the same one goes on playing
    void PlayMusic();
    void StopMusic();
    void PauseMusic(bool paused);
    bool IsMusicPlaying() const;
    const std::string& Music() const;
    bool HasClip(std::string_view clip) const;

    // In dB: 0 as recorded, -80 silent. Groups are "MusicVol" and "SoundVol".
    void SetVolume(std::string_view group, float decibels);
    float Volume(std::string_view group) const;
    void PauseAll(bool paused);  // the game went to the background

    std::vector<std::string> TakePlayed();  // what was played since the last call; for tests
};

Sound& TheSound();

// A source of its own on a node: one clip at a time, set and play replaces.
class SoundSource : public Component {
  public:
    std::string clip;
    bool loop = false;
    bool playOnEnable = false;
    float volume = 1;

    void Play();
    void Play(std::string_view newClip);
    void Stop();
    bool IsPlaying() const;

    void Fields(FieldList& f) override;
    void OnEnable() override;
    void OnDisable() override;

  private:
    int channel = -1;
};
