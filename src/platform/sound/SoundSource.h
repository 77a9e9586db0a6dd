// A source of its own on a node: one clip at a time, set and play replaces. It falls silent with its node.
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
    std::string group = "SoundVol";  // "" is heard even while effects are muted

    void Play();  // from the start; nothing on a hidden node
    void Play(std::string_view newClip);
    void Stop();
    bool IsPlaying() const;

    void Fields(FieldList& f) override;
    void OnEnable() override;
    void OnDisable() override;

  private:
    int playing = 0;  // TheSound()'s number for it
};
