// A sound source on a node. It plays one clip at a time; playing another replaces it. It stops when its node is hidden.
#pragma once
#include <string>
#include <string_view>

#include "platform/scene/Component.h"
#include "platform/sound/ClipName.h"

class SoundSource : public Component {
  public:
    ClipName clip;
    bool loop = false;
    bool playOnEnable = false;
    float volume = 1;
    std::string group = "SoundVol";  // "" plays even while effects are muted

    void Play();  // from the start; does nothing on a hidden node
    void Play(std::string_view newClip);
    void Stop();
    bool IsPlaying() const;

    void Fields(FieldList& f) override;
    void OnEnable() override;
    void OnDisable() override;

  private:
    int playbackId = 0;  // its number in TheSound()
};
