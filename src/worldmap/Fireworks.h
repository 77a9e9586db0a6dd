// Fireworks over a festival: a rocket every few seconds, each at its own place.
#pragma once
#include <vector>

#include "platform/draw/Picture.h"
#include "platform/scene/Component.h"

class Fireworks : public Component {
  public:
    struct Rocket {
        Picture burst;
        Vec2 position;
        float scale = 1;
    };
    std::vector<Rocket> rockets;
    Picture rise;

    void Celebrate(Vec2 position);  // launches the three rockets nearest to `place` at once

    void OnStart() override;

  private:
    Task Play();
    Task Launch(Rocket rocket);
    Node& Show(const Picture& picture, Vec2 position, float scale);
};
