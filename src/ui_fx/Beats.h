// Short scale animations for buttons, bubbles and counters: a node runs through a few sizes and comes to rest. Sizes are
// relative to its size at rest. Beats that are still running end at once, so that a second tap never leaves the node too large.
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

Tween PlayBeats(Node& node, Vec2 rest, const Rhythm& rhythm);
void StopBeats(const Node& node);

void Pulse(Node& counter);                      // a counter in a level takes in what flew to it
void Hop(Node& number);                         // a rising number grows for a moment
void Squash(Node& tapped);                      // a tapped node yields to the finger
void Shake(Node& refused, float distance = 6);  // what was tapped isn't available now
