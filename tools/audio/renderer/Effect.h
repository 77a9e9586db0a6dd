// Sound effects written as text: layers that sound together in a room.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Layer.h"

struct Effect {
    double loudness = -20;  // LUFS of the loudest 0.4 s
    double room = 0;        // share of reverb
    double loop = 0;        // length in seconds of a sound that repeats, 0 for one that ends
    std::vector<Layer> layers;
    uint32_t seed = 1;  // for its random parts
};

// Takes are numbered from 1. Throws an error with the line number if the text is invalid.
Effect ParseEffect(const std::string& text, int take);

Clip RenderEffect(const Effect& effect, const std::string& soundfont);
