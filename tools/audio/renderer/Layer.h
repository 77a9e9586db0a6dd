// One layer of a sound effect: a tone, noise, grains, a voice or notes of an instrument.
#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "Clip.h"

struct Layer {
    std::string kind;
    std::map<std::string, std::string> settings;  // as written in the text; see content/audio/guide.md
};

// For a repeating sound, returns two laps; the end of the second one meets its own start.
Clip MakeLayer(const Layer& layer, double loop, uint32_t seed, const std::string& soundfont);
