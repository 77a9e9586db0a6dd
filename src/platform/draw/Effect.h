// One particle effect of effects.json; content/art/motion/notes.md explains the fields.
#pragma once
#include <array>
#include <string>
#include <vector>

#include "platform/base/Color.h"
#include "platform/draw/Picture.h"
#include "platform/motion/Keys.h"

struct Effect {
    using Range = std::array<float, 2>;  // a random value between the two

    std::vector<Picture> pictures;
    int number = 1;
    float over = 0;
    Range life{1, 1}, position{}, from{}, angle{}, speed{}, turn{}, spin{};
    float drag = 0, gravity = 0, sway = 0, flip = 0;
    bool edge = false;
    bool behind = false;  // drawn behind the figure or station
    bool stays = false;   // particles stay where they were emitted, even if the figure moves
    std::vector<Keyframe<float>> size, alpha;
    std::vector<Keyframe<Color>> colour;
};
