// Steam, sparkles, confetti: the effects of effects.json by name, at the node's place.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "platform/draw/Spray.h"
#include "platform/scene/Component.h"

class Particles : public Component {
  public:
    std::string effect;
    bool playing = true;     // from the start
    bool repeating = false;  // a stream: begins again whenever the effect is through
    bool realTime = false;
    bool staysBehind = false;  // what was born stays where it is while the node moves on

    void Play();  // one more start; what flies already, flies on
    void Play(std::string_view newEffect);
    void Stop();          // everything vanishes
    void StopEmission();  // what flies, flies on
    bool IsPlaying() const { return !sprays.empty(); }

    void Fields(FieldList& f) override;
    void OnEnable() override;
    void OnUpdate() override;
    void Draw(Painter& painter) override;

  private:
    friend Particles& Burst(std::string_view effect, Node& parent, Vec2 placeOnCanvas);
    struct Born {
        Spray spray;
        Matrix place;  // on the canvas, if it stays behind
    };
    std::vector<Born> sprays;
    float untilNext = 0;  // of a stream
    bool goesWhenOver = false;
};

// An effect of its own at a place of the canvas; its node removes itself.
Particles& Burst(std::string_view effect, Node& parent, Vec2 placeOnCanvas);
