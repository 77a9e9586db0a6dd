// What gives life to buttons, bubbles and counters: the node runs through a few sizes and comes to rest. Sizes are parts
// of its size at rest. Beats that run already end at once, so that a second tap never leaves it too large.
#pragma once
#include <span>

#include "platform/motion/Tween.h"

struct Beat {
    Vec2 scale;
    float seconds;
};

struct Rhythm {
    std::span<const Beat> beats;
    Ease ease = Ease::OutQuad;
    Time time = Time::Real;
};

Tween Beats(Node& node, Vec2 rest, const Rhythm& rhythm);
void StopBeats(const Node& node);

void Pulse(Node& counter);                    // of a level: takes in what flew to it
void Hop(Node& number);                       // grows for a moment, because it rises
void Squash(Node& tapped);                    // gives under the finger
void Shake(Node& refused, float widely = 6);  // not now
