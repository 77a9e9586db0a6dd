// What effects.json tells of an effect; content/art/motion/notes.md explains its words.
#pragma once
#include <array>
#include <string>
#include <vector>

#include "platform/base/Color.h"
#include "platform/draw/Picture.h"
#include "platform/motion/Keys.h"

struct Effect {
    using Range = std::array<float, 2>;  // anything between

    std::vector<Picture> pictures;
    int number = 1;
    float over = 0;
    Range life{1, 1}, at{}, from{}, angle{}, speed{}, turn{}, spin{};
    float drag = 0, gravity = 0, sway = 0, flip = 0;
    bool edge = false;
    bool behind = false;  // below the figure or station
    bool stays = false;   // where it was born, while its figure moves on
    std::vector<Key<float>> size, alpha;
    std::vector<Key<Color>> colour;
};
