#include "worldmap/Fireworks.h"

#include <algorithm>

#include "platform/base/Random.h"
#include "platform/motion/Tween.h"
#include "platform/widgets/Image.h"

namespace {
constexpr float Climbs = 120, Sinks = 12;
}

void Fireworks::OnStart() { Run(Play()); }

void Fireworks::Celebrate(Vec2 place) {
    std::vector<Rocket> nearest = rockets;
    std::ranges::sort(nearest, {}, [&](const Rocket& one) { return std::abs(one.at.x - place.x); });
    if (nearest.size() > 3) nearest.resize(3);
    for (const Rocket& one : nearest) Run(Launch(one));
}

Task Fireworks::Play() {
    while (!rockets.empty()) {
        co_await Seconds(Chance().Range(1.0f, 3.0f));
        Run(Launch(Chance().Pick(rockets)));
    }
}

Task Fireworks::Launch(Rocket one) {
    Node& climbing = Show(rise, one.at - Vec2{0, Climbs}, one.scale);
    Animate(climbing).MoveBy({0, Climbs}).Over(0.7f).Ease(Ease::OutQuad);
    co_await Seconds(0.7f);
    climbing.Remove();
    Node& burst = Show(one.burst, one.at, 0.2f * one.scale);
    Animate(burst).ScaleTo(one.scale).Over(0.4f).Ease(Ease::OutQuad);
    co_await Seconds(0.4f);
    Animate(burst).MoveBy({0, -Sinks}).FadeAllTo(0).Over(0.9f);
    co_await Seconds(0.9f);
    burst.Remove();
}

Node& Fireworks::Show(const Picture& picture, Vec2 at, float scale) {
    Node& shown = node().AddChild("rocket");
    shown.at = at;
    shown.scale = {scale, scale};
    shown.Add<Image>().picture = picture;
    return shown;
}
