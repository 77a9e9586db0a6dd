// Writes clips as Ogg Vorbis files.
#pragma once

#include <optional>
#include <string>

#include "Clip.h"

// The section of a clip that the game repeats. A frame is one sample of each channel.
struct Loop {
    size_t start, length;  // in frames
};

// `quality` is that of the Vorbis encoder, from -0.1 (small files) to 1. Equal clips give identical files. A clip
// whose two channels are equal is written as mono.
void WriteOgg(const std::string& path, const Clip& clip, double quality, std::optional<Loop> loop);
