/*
 * Animates rockets as short-lived child nodes: one climbs, is replaced by its burst, and the burst
 * fades and is removed. A loop that starts with the component and calls to LaunchNearest both feed
 * Launch, whose runs are independent of each other and may overlap.
 */
#include "worldmap/Fireworks.h"

#include <algorithm>
#include <cmath>

#include "platform/base/Random.h"
#include "platform/motion/Tween.h"
#include "platform/widgets/Image.h"

namespace {
constexpr float ClimbHeight = 120, SinkDepth = 12;  // of the rising rocket, and of its burst as it fades
}

void Fireworks::OnStart() { Run(LaunchAtRandom()); }

void Fireworks::LaunchNearest(Vec2 position) {
    // Sorted as a copy, so the list itself keeps its order. With three rockets or fewer, all are
    // launched.
    std::vector<Rocket> nearest = rockets;
    std::ranges::sort(nearest, {},
                      [&](const Rocket& rocket) { return std::abs(rocket.burstPosition.x - position.x); });
    if (nearest.size() > 3) nearest.resize(3);
    for (const Rocket& rocket : nearest) Run(Launch(rocket));
}

Task Fireworks::LaunchAtRandom() {
    // Without rockets, the loop ends for good at this check.
    while (!rockets.empty()) {
        co_await Seconds(TheRandom().Range(1.0f, 3.0f));
        // Not awaited: a flight takes 0.7 + 0.4 + 0.9 = 2 seconds, so the next one can start
        // before this one is over.
        Run(Launch(TheRandom().Pick(rockets)));
    }
}

// Takes the rocket by value, because the coroutine outlives the caller's list, such as the local
// one in LaunchNearest.
Task Fireworks::Launch(Rocket rocket) {
    // Starts lower by the height of the climb, so that it ends exactly where the burst appears.
    Node& rising = AddPicture(risingRocket, rocket.burstPosition - Vec2{0, ClimbHeight}, rocket.scale);
    Animate(rising).MoveBy({0, ClimbHeight}).Over(0.7f).Ease(Ease::OutQuad);
    co_await Seconds(0.7f);
    rising.Remove();
    Node& burst = AddPicture(rocket.burst, rocket.burstPosition, 0.2f * rocket.scale);
    Animate(burst).ScaleTo(rocket.scale).Over(0.4f).Ease(Ease::OutQuad);
    co_await Seconds(0.4f);
    Animate(burst).MoveBy({0, -SinkDepth}).FadeAllTo(0).Over(0.9f);
    co_await Seconds(0.9f);
    burst.Remove();
}

Node& Fireworks::AddPicture(const Picture& picture, Vec2 position, float scale) {
    Node& shown = node().AddChild("rocket");
    shown.position = position;
    shown.scale = {scale, scale};
    shown.Add<Image>().picture = picture;
    return shown;
}
