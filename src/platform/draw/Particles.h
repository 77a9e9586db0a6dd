// Steam, sparkles, confetti: the recipes of effects.json by name. The way of every particle is a formula of its age.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "platform/draw/Picture.h"
#include "platform/scene/Component.h"

class Particles : public Component {
  public:
    static bool Knows(std::string_view effect);

    std::string effect;
    bool playing = true;     // from the start
    bool repeating = false;  // a stream: begins again whenever the recipe is through
    bool realTime = false;
    bool staysBehind = false;  // what was born stays where it is while the node moves on

    void Play();  // from the beginning
    void Play(std::string_view newEffect);
    void Stop();          // everything vanishes
    void StopEmission();  // what flies, flies on
    bool IsPlaying() const { return !bursts.empty(); }

    void Fields(FieldList& f) override;
    void OnEnable() override;
    void OnUpdate() override;
    void Draw(Painter& painter) override;

  private:
    struct Burst {
        float age = 0, ends = 0;
        float seed = 0;
        Matrix born;  // from the canvas, if it stays behind
        bool emits = true;
    };
    std::vector<Burst> bursts;
};

// A burst of its own at a place of the canvas; removes itself.
void Burst(std::string_view effect, Node& parent, Vec2 placeOnCanvas);
