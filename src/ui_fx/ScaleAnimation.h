// Short scale animations for buttons, bubbles and counters: a node changes its size a few times, then returns to
// its original size. A new animation ends the previous one at once, so that a second tap never leaves the node
// too large.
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
    Clock clock = Clock::Real;
};

// The steps are relative to `restScale`, not to the node's present scale.
Tween PlayScaleAnimation(Node& node, Vec2 restScale, const ScaleAnimation& animation);
void StopScaleAnimation(const Node& node);  // leaves the node at its present size

void Pulse(Node& counter);  // grows and shrinks slowly, when something has flown to a counter in a level
void Pop(Node& number);     // grows briefly, when a number rises
void Squash(Node& target);  // flattens and stretches briefly, when something is tapped
// Moves the node from side to side, because what the player has tapped isn't available. `distance` is in canvas
// units.
void Shake(Node& target, float distance = 6);
