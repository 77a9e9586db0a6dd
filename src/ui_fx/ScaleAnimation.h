// Animations of a node's scale, for buttons, bubbles and counters. A node has only one at a time: a new animation
// ends the previous one. Shake() is separate and moves the node.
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

void Pulse(Node& target);     // grows and shrinks once, slowly; in game time, unlike the others
void Pop(Node& target);       // grows briefly, to draw attention
void SpringUp(Node& target);  // grows from a smaller size, with some overshoot, when something is new or better
void Squash(Node& target);    // flattens and stretches briefly, when something is tapped
// Moves the node from side to side to tell the player that something isn't possible. `distance` is in canvas units.
void Shake(Node& target, float distance = 6);
