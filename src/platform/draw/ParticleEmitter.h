// Plays a particle effect once: emits its particles, moves them and lets them disappear. The owner, which is a
// Particles component or a Skeleton whose animation starts the effect, decides where they are drawn.
#pragma once
#include <string_view>
#include <vector>

#include "platform/base/Vec2.h"

class Painter;
struct Effect;

class ParticleEmitter {
  public:
    static const Effect* FindEffect(std::string_view name);  // in effects.json; nullptr if unknown

    explicit ParticleEmitter(const Effect& effect);

    void Step(float seconds) { age += seconds; }
    void StopEmitting();  // existing particles continue
    bool IsOver() const { return age >= duration; }
    // `transform` maps the emitter's coordinates to those of the node being drawn.
    void Draw(Painter& painter, const Matrix& transform) const;

    const Effect& effect() const { return *definition; }

  private:
    struct Particle {
        float startTime, lifetime;
        Vec2 position, velocity;  // at the start
        float rotation, spin;     // at the start, and per second; in radians
        float index;              // 0, 1, 2 ...; varies the picture, the swaying and the flips
    };
    const Effect* definition;
    std::vector<Particle> particles;
    float age = 0, duration = 0;  // seconds; at `duration`, the last particle disappears
};
