#include "ui_fx/FlyingRewards.h"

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

// A single piece only rises a little; several scatter to all sides, more up than down.
Vec2 ScatterOffset(int pieces) {
    if (pieces == 1) return {0, ScatterDistance.y / 2};
    return Vec2{TheRandom().Range(-1.0f, 1.0f), TheRandom().Range(-0.4f, 1.0f)} * ScatterDistance;
}

void AddTrail(Node& piece) {
    auto& trail = piece.Add<Particles>();
    trail.repeating = trail.inWorldSpace = trail.realTime = true;
    trail.Play(EffectName::EffectKey);
}
}  // namespace

Node& SpawnFlyingPicture(std::string_view picture, Vec2 position) {
    Node& piece = TheStage().Root().AddChild("flying");
    piece.layer = Layer::Top;
    piece.SetCanvasPosition(position);
    piece.scale = {0, 0};
    piece.Add<Image>().SetPicture(picture);
    return piece;
}

float FlyRewards(const RewardFlight& flight) {
    for (int i = 0; i < flight.pieces; ++i) {
        Node& piece = SpawnFlyingPicture(flight.picture, flight.from);
        float delay = flight.interval * static_cast<float>(i);
        if (flight.pieces == 1) AddTrail(piece);
        Vec2 scattered = piece.position + ScatterOffset(flight.pieces);
        Tween tween = Animate(piece).MoveTo(scattered).ScaleTo(flight.scale).Over(ScatterSeconds).Delay(delay);
        tween.Ease(Ease::OutExpo).Next().MoveToCanvas(flight.to).ScaleTo(flight.scale / 2).Over(FlightSeconds);
        tween.Ease(Ease::InQuad).RealTime().Then([&piece, to = flight.to] {
            EffectController::RunEffectTransForm(to, EffectName::EffectCollectCoin);
            piece.Remove();
        });
    }
    return ScatterSeconds + FlightSeconds + flight.interval * static_cast<float>(std::max(0, flight.pieces - 1));
}
