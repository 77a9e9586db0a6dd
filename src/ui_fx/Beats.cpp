/*
 * Turns a list of beats into one chain of tweens under a shared name. Pulse, Hop and Squash go
 * through Once, which ends a running chain before it reads the node's scale as the size at rest,
 * while PlayBeats gets that size from its caller.
 */
#include "ui_fx/Beats.h"

namespace {
constexpr std::string_view Name = "beats";
}

Tween PlayBeats(Node& node, Vec2 rest, const Rhythm& rhythm) {
    StopTweens(node, Name);
    Tween tween = Animate(node);
    for (const Beat& beat : rhythm.beats) {
        // Next() separates two beats, so the first one, recognised by its address, goes without.
        if (&beat != rhythm.beats.data()) tween.Next();
        tween.ScaleTo(rest * beat.scale).Over(beat.seconds).Ease(rhythm.ease);
    }
    if (rhythm.time == Time::Real) tween.RealTime();
    return tween.Named(Name);
}

void StopBeats(const Node& node) { StopTweens(node, Name); }

namespace {
void Once(Node& counter, const Rhythm& rhythm) {
    FinishTweens(counter, Name);  // restores the size at rest
    PlayBeats(counter, counter.scale, rhythm);
}
}

void Pulse(Node& counter) {
    static constexpr Beat beats[]{{{1.5f, 1.5f}, 0.3f}, {{1.5f, 1.5f}, 0.2f}, {{1, 1}, 0.3f}};
    Once(counter, {beats, Ease::OutExpo, Time::Game});
}

void Hop(Node& number) {
    static constexpr Beat beats[]{{{1.3f, 1.3f}, 0.12f}, {{1, 1}, 0.38f}};
    Once(number, {beats});
}

void Squash(Node& tapped) {
    static constexpr Beat beats[]{{{1.09f, 0.84f}, 0.06f}, {{0.96f, 1.08f}, 0.1f}, {{1, 1}, 0.18f}};
    Once(tapped, {beats});
}

void Shake(Node& refused, float distance) {
    FinishTweens(refused, "shake");
    Tween shake = Animate(refused);
    // The steps add up to 0: with a distance of 6, the node passes -6, 6 and -6 and ends where it
    // began.
    for (float step : {-1, 2, -2, 1}) shake.MoveBy({step * distance, 0}).Over(0.06f).Next();
    shake.MoveBy({0, 0}).Over(0).RealTime().Named("shake");
}
