// Sound effects, which are written as text: several layers that are mixed, and a reverb.
// content/audio/guide.md describes the format.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Layer.h"

struct Effect {
    double loudness = -20;   // LUFS of the loudest 0.4 s
    double reverb = 0;       // gain of the reverb that is added to the dry sound
    double loopSeconds = 0;  // length of the loop; 0: the effect plays once
    std::vector<Layer> layers;
    uint32_t seed = 1;  // of the layers' random numbers
};

// An effect can have several takes, which the game plays in turn. `take` counts from 1. A setting such as
// "0.2|0.3|0.4" lists its value for each take. Throws an error if the text is invalid, but only RenderEffect()
// checks the settings of the layers.
Effect ParseEffect(const std::string& text, int take);

// `soundfont` is the path of the file with the instruments.
Clip RenderEffect(const Effect& effect, const std::string& soundfont);
