// A particle effect of effects.json, such as steam or confetti; content/art/motion/notes.md describes the file.
// Distances are in canvas units with y up, angles in degrees anticlockwise from the right. (In the file that
// artists edit, y points down; the content build converts it.)
#pragma once
#include <array>
#include <vector>

#include "platform/base/Color.h"
#include "platform/draw/Picture.h"
#include "platform/motion/Keyframe.h"

struct Effect {
    using Range = std::array<float, 2>;  // each particle gets a value between the two

    std::vector<Picture> pictures;  // used in turn
    int count = 1;                  // number of particles
    float emissionSeconds = 0;      // the particles appear one after the other within this time
    Range lifetime{1, 1};           // seconds

    // x and y. Particles appear up to `spread` away from `position`, which is relative to the emitter.
    std::array<float, 2> position{}, spread{};
    bool onRim = false;  // particles appear on an ellipse with the radii `spread`, not anywhere in a rectangle
    Range direction{}, speed{};
    float drag = 0;     // 0 keeps the speed; with 1, it falls to 37 % within a second
    float gravity = 0;  // units per second squared; negative pulls down
    float sway = 0;     // how far the particles swing to the left and right

    Range rotation{}, spin{};  // the angle at the start, and its change per second
    float flipsPerSecond = 0;  // like a tossed coin

    // For figures and stations whose animation clips play the effect. The Particles component ignores these three;
    // it has its own `inWorldSpace`.
    bool isBehindFigure = false;
    bool inWorldSpace = false;  // the effect stays where it started, even if the figure moves
    bool endsWithClip = false;  // the effect disappears quickly when the figure plays another clip

    // These change over the particle's life. The times of the keyframes are fractions of it, from 0 to 1. `size` is
    // a factor: 1 draws the picture at its own size.
    std::vector<Keyframe<float>> size, alpha;
    std::vector<Keyframe<Color>> colour;
};
