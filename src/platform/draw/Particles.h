// Plays a particle effect, such as steam, sparkles or confetti, at the node's position. The effects are defined in
// content/art/motion/effects.json.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "platform/draw/ParticleEmitter.h"
#include "platform/scene/Component.h"

class Particles : public Component {
  public:
    std::string effect;  // its name in effects.json
    // Starts the effect whenever the node becomes active. While this is false, `repeating` is ignored. Play sets
    // this to true; StopEmitting sets it to false.
    bool playsWhenActive = true;
    bool repeating = false;     // starts one burst after another
    bool realTime = false;      // continues while game time stands still
    bool inWorldSpace = false;  // each burst stays where it started while the node moves on; leaves a trail
    bool removesNodeAtEnd = false;  // when the last particle has disappeared and no more will come

    void Play();  // starts the effect once more; existing particles continue
    void Play(std::string_view newEffect);
    void StopEmitting();                                     // existing particles continue
    bool HasParticles() const { return !emitters.empty(); }  // true until the last particle has disappeared

    void Fields(FieldList& f) override;
    void OnEnable() override;
    void OnUpdate() override;
    void Draw(Painter& painter) override;

  private:
    struct ActiveEmitter {
        ParticleEmitter emitter;
        Matrix startTransform;  // of the node when it started; for `inWorldSpace`
    };
    std::vector<ActiveEmitter> emitters;
    float secondsUntilRepeat = 0;
};

// Plays an effect once at a position on the canvas, on a new node that removes itself afterwards.
Particles& Burst(std::string_view effect, Node& parent, Vec2 canvasPosition);
