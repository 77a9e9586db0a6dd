#include "ui_fx/FlyingRewards.h"

#include <algorithm>

#include "platform/base/Random.h"
#include "platform/draw/Layers.h"
#include "platform/draw/Particles.h"
#include "platform/motion/Tween.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Image.h"
#include "ui_fx/EffectController.h"

namespace {
constexpr float ScatterSeconds = 0.5f, FlightSeconds = 0.5f;
constexpr Vec2 ScatterDistance{90, 60};

// A single picture only rises a little; several scatter to all sides, more up than down.
Vec2 ScatterOffset(int pictureCount) {
    if (pictureCount == 1) return {0, ScatterDistance.y / 2};
    return Vec2{TheRandom().Range(-1.0f, 1.0f), TheRandom().Range(-0.4f, 1.0f)} * ScatterDistance;
}

// Several pictures land at the same place, one right after the other. Their sparkles would clump into a white blot.
void SparkleOnce(Vec2 position) {
    constexpr std::string_view Name = EffectName::EffectCollectCoin;  // also the name of the node that sparkles
    for (const Node* sparkling : TheStage().Root().Children())
        if (sparkling->name == Name && (sparkling->CanvasPosition() - position).Length() < 1) return;
    EffectController::RunEffectTransForm(position, Name);
}

void AddTrail(Node& flying) {
    auto& trail = flying.Add<Particles>();
    trail.repeating = trail.inWorldSpace = trail.realTime = true;
    trail.Play(EffectName::EffectKey);  // despite its name, not only for keys
}

// Removes the picture at once, its trail when the last sparkle has faded.
void Land(Node& flying) {
    auto* trail = flying.Get<Particles>();
    if (!trail) return flying.Remove();
    flying.Get<Image>()->isShown = false;
    trail->StopEmitting();
    trail->removesNodeAtEnd = true;
}
}  // namespace

Node& SpawnFlyingPicture(std::string_view picture, Vec2 position) {
    Node& flying = TheStage().Root().AddChild("flying");
    flying.layer = Layer::Top;
    flying.SetCanvasPosition(position);
    flying.scale = {0, 0};
    flying.Add<Image>().SetPicture(picture);
    return flying;
}

float FlyRewards(const RewardFlight& flight) {
    for (int i = 0; i < flight.pictureCount; ++i) {
        Node& flying = SpawnFlyingPicture(flight.picture, flight.from);
        float delay = flight.interval * static_cast<float>(i);
        Vec2 scattered = flying.position + ScatterOffset(flight.pictureCount);
        Tween tween = Animate(flying).MoveTo(scattered).ScaleTo(flight.scale).Over(ScatterSeconds).Delay(delay);
        tween.Ease(Ease::OutExpo);
        // Not earlier, because the sparkles of a picture that hardly moves would clump, too.
        if (flight.pictureCount == 1) tween.Then([&flying] { AddTrail(flying); });
        tween.Next().MoveToCanvas(flight.to).ScaleTo(flight.scale / 2).Over(FlightSeconds);
        tween.Ease(Ease::InQuad).RealTime().Then([&flying, to = flight.to] {
            SparkleOnce(to);
            Land(flying);
        });
    }
    const float lastDelay = flight.interval * static_cast<float>(std::max(0, flight.pictureCount - 1));
    return ScatterSeconds + FlightSeconds + lastDelay;
}
