// One layer of a sound effect: a tone, noise, grains, a voice or notes of an instrument.
#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "Clip.h"

struct Layer {
    std::string kind;
    std::map<std::string, std::string> settings;  // by name; content/audio/guide.md lists them
};

// If `loopSeconds` is not 0, returns the loop twice in a row. Only the second pass is meant to be kept: it begins
// with the sounds that ring on from the first, so it repeats seamlessly.
// `soundfont` is the path of a file that only notes need.
Clip RenderLayer(const Layer& layer, double loopSeconds, uint32_t seed, const std::string& soundfont);
