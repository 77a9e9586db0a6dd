// One start of an effect of effects.json: so many particles that fly their ways and are gone. What they do is the
// effect's; where, is up to whoever holds the spray: a Particles component, or a figure whose clip tells of it.
#pragma once
#include <optional>
#include <string_view>
#include <vector>

#include "platform/base/Vec2.h"

class Painter;
struct Effect;

class Spray {
  public:
    static const Effect* Find(std::string_view effect);  // none if unknown

    // With a target all particles end there; it counts from the place of the spray.
    explicit Spray(const Effect& effect, std::optional<Vec2> target = {});

    void Step(float seconds) { age += seconds; }
    void EmitNoMore();  // what flies, flies on
    bool IsOver() const { return age >= ends; }
    void Draw(Painter& painter, const Matrix& place) const;

    const Effect& effect() const { return *what; }

  private:
    struct Particle {
        float born, life;
        Vec2 at, way;  // where it begins, and how far it would fly in a second
        float turn, spin, phase;
    };
    const Effect* what;
    std::optional<Vec2> target;
    std::vector<Particle> particles;
    float age = 0, ends = 0;
};
