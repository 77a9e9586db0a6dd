// Steam, sparkles, confetti: the recipes of content/art/motion/effects.json by name.
#pragma once
#include <string>
#include <vector>

#include "platform/draw/Picture.h"
#include "platform/scene/Component.h"

class Particles : public Component {
  public:
    std::string effect;
    bool playing = true;     // from the start
    bool repeating = false;  // a stream: begins again whenever the recipe is through
    bool realTime = false;
    bool staysBehind = false;  // particles stay where they were born while the node moves on

    void Play();  // from the beginning
    void Play(std::string_view newEffect);
    void Stop();          // everything vanishes
    void StopEmission();  // what flies, flies on
    bool IsPlaying() const;

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnUpdate() override;
    void Draw(Painter& painter) override;

  private:
    struct Burst;
    std::vector<Burst> bursts;
};

// A burst of its own at a place of the canvas; removes itself.
void Burst(std::string_view effect, Node& parent, Vec2 placeOnCanvas);
