// Fireworks: every one to three seconds, a random rocket rises and bursts.
#pragma once
#include <vector>

#include "platform/draw/Picture.h"
#include "platform/scene/Component.h"

class Fireworks : public Component {
  public:
    struct Rocket {
        Picture burst;
        Vec2 burstPosition;
        float scale = 1;
    };
    std::vector<Rocket> rockets;
    Picture risingRocket;

    void LaunchNearest(Vec2 position);  // launches the three rockets with the nearest x, all at once

    void OnStart() override;

  private:
    Task LaunchAtRandom();
    Task Launch(Rocket rocket);
    Node& AddPicture(const Picture& picture, Vec2 position, float scale);
};
