/*
 * Launches a number of pictures one after the other, each with its own two tweens: one makes it
 * pop up, the other pushes it aside and then carries it along a curve to the target. On landing, a
 * picture makes the target hop and removes itself.
 */
#include "ui_fx/Flight.h"

#include "platform/base/Random.h"
#include "platform/draw/Layers.h"
#include "platform/motion/Tween.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Image.h"

void Fly(const Flight& flight) {
    for (int i = 0; i < flight.number; ++i) {
        Node& piece = TheStage().Root().AddChild("flying");
        piece.Add<Image>().Show(flight.picture);
        piece.layer = Layer::Top;
        piece.at = flight.from;
        piece.scale = {0, 0};
        Vec2 aside{Chance().Range(-36.0f, 36.0f), Chance().Range(6.0f, 52.0f)};
        // The goal is fixed at the launch; a counter that moves later is not followed.
        Vec2 goal = flight.to ? flight.to->PlaceOnCanvas() : flight.from + Vec2{0, 120};
        // The eighth picture starts 0.05 * 7 = 0.35 seconds after the first.
        float wait = 0.05f * static_cast<float>(i);
        Animate(piece).Delay(wait).ScaleTo(flight.size).Over(0.15f).Ease(Ease::OutBack).RealTime();
        // First apart, then in a bow to the counter.
        Vec2 apart = flight.from + aside, bow{Mix(apart.x, goal.x, 0.35f), std::max(apart.y, goal.y) + 30};
        Tween way = Animate(piece).Delay(wait).MoveTo(apart).Over(0.18f).RealTime();
        way.Next()
            .Along({bow, goal})
            .Over(flight.seconds)
            .Ease(Ease::InQuad)
            .Then([&piece, to = flight.to, call = i == 0 ? flight.arrived : nullptr] {
                // Only the first picture carries the callback, so `arrived` runs once however many
                // fly, and not at all if `number` is 0.
                if (call) call();
                if (to) {
                    // Pictures land 0.05 seconds apart but a hop takes 0.19, so the previous hop
                    // is cut short before a new one starts.
                    StopTweens(*to, "hop");
                    Animate(*to).ScaleTo(1.25f).Over(0.07f).RealTime().Named("hop").Next().ScaleTo(1).Over(0.12f);
                }
                piece.Remove();
            });
    }
}
