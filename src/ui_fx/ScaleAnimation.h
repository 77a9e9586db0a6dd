// Short scale animations for buttons, bubbles and counters: a node goes through a few sizes and returns to its
// own. A new animation ends the previous one at once, so that a second tap never leaves the node too large.
#pragma once
#include <span>

#include "platform/motion/Tween.h"

struct ScaleStep {
    Vec2 scale;  // relative to the scale at rest
    float seconds;
};

struct ScaleAnimation {
    std::span<const ScaleStep> steps;
    Ease ease = Ease::OutQuad;
    Time time = Time::Real;
};

Tween PlayScaleAnimation(Node& node, Vec2 restScale, const ScaleAnimation& animation);
void StopScaleAnimation(const Node& node);

void Pulse(Node& counter);                     // when something has flown to a counter in a level
void Hop(Node& number);                        // when a number rises
void Squash(Node& target);                     // when something is tapped
void Shake(Node& target, float distance = 6);  // when what was tapped isn't available
