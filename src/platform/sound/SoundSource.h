// Plays the sounds of a node, one clip at a time. The sound stops when the node becomes inactive. For an effect
// that should play on, use Sound::PlayOnce.
#pragma once
#include <string>
#include <string_view>

#include "platform/scene/Component.h"
#include "platform/sound/ClipName.h"

class SoundSource : public Component {
  public:
    ClipName clip;
    bool loop = false;
    float volume = 1;                // 1: as recorded
    std::string group = "SoundVol";  // volume group, see Sound.h; "" plays even while effects are muted

    void Play();                          // from the start; does nothing on an inactive node
    void Play(std::string_view newClip);  // also changes `clip`
    void Stop();
    bool IsPlaying() const;

    void Fields(FieldList& f) override;
    void OnDisable() override;

  private:
    int playbackId = 0;  // returned by Sound::Play
};
