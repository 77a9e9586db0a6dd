// One layer of a sound effect: a tone, noise, grains, a voice or notes of an instrument.
#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "Clip.h"

struct Layer {
    std::string kind;
    std::map<std::string, std::string> settings;  // as written, see the guide
};

// A layer of a repeating sound comes as two laps, of which the second meets its own start.
Clip MakeLayer(const Layer& layer, double loop, uint32_t seed, const std::string& soundfont);
