// One layer of a sound effect: a tone, noise, grains, a voice or notes of an instrument.
#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "Clip.h"

struct Layer {
    std::string kind;
    std::map<std::string, std::string> settings;  // as in the sound's file, described in content/audio/guide.md
};

// If `loopSeconds` is not 0, returns two passes of the loop. The second one begins with the tail of the first,
// so it repeats without a seam. `soundfont` is a file; only notes need it.
Clip RenderLayer(const Layer& layer, double loopSeconds, uint32_t seed, const std::string& soundfont);
