#include "ui_fx/FlyingRewards.h"

#include "platform/draw/Layers.h"
#include "platform/motion/Tween.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Image.h"

namespace {
constexpr float Appears = 0.25f, Flies = 0.55f, Apart = 0.05f;  // seconds
constexpr float Spread = 46;

// Several burst out in a ring first; a single one only grows where it is.
Vec2 Scatter(int piece, int pieces) {
    if (pieces == 1) return {};
    float angle = 2.4f * static_cast<float>(piece);  // the golden angle spreads any number evenly
    return Vec2{std::cos(angle), std::sin(angle)} * (Spread * std::sqrt(static_cast<float>(piece + 1) / 4));
}
}  // namespace

float FlyRewards(const Flight& flight) {
    Node& root = TheStage().Root();
    for (int i = 0; i < flight.pieces; ++i) {
        Node& piece = root.AddChild("flying-reward");
        piece.layer = Layer::Top;
        piece.SetPlaceOnCanvas(flight.from);
        piece.scale = {0, 0};
        piece.Add<Image>().Show(flight.picture);
        Animate(piece).MoveBy(Scatter(i, flight.pieces)).Over(Appears).RealTime();
        Animate(piece)
            .ScaleTo(flight.scale)
            .Over(Appears)
            .Ease(Ease::OutBack)
            .Next()
            .MoveToCanvas(flight.to)
            .ScaleTo(flight.scale * 0.7f)
            .Over(Flies)
            .Ease(Ease::InOutQuad)
            .Delay(Apart * static_cast<float>(i))
            .Then([&piece] { piece.Remove(); })
            .RealTime();
    }
    return Appears + Flies + Apart * static_cast<float>(std::max(0, flight.pieces - 1));
}
