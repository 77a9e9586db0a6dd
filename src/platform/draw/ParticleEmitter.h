// One run of an effect of effects.json: a number of particles that fly and disappear. The effect defines how
// they move. The owner defines where: a Particles component, or a figure whose clip names the effect.
#pragma once
#include <optional>
#include <string_view>
#include <vector>

#include "platform/base/Vec2.h"

class Painter;
struct Effect;

class ParticleEmitter {
  public:
    static const Effect* Find(std::string_view effect);  // nullptr if unknown

    // If there is a target, all particles end there. It is relative to the position of the spray.
    explicit ParticleEmitter(const Effect& effect, std::optional<Vec2> target = {});

    void Step(float seconds) { age += seconds; }
    void StopEmitting();  // existing particles continue
    bool IsOver() const { return age >= ends; }
    void Draw(Painter& painter, const Matrix& transform) const;

    const Effect& effect() const { return *definition; }

  private:
    struct Particle {
        float born, life;
        Vec2 position, velocity;  // start position, and velocity per second
        float turn, spin, phase;
    };
    const Effect* definition;
    std::optional<Vec2> target;
    std::vector<Particle> particles;
    float age = 0, ends = 0;
};
