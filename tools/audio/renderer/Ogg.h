// Writes clips as Ogg Vorbis files.
#pragma once

#include <optional>
#include <string>

#include "Clip.h"

// The section of a clip that repeats, in frames.
struct Loop {
    size_t start, length;
};

// Equal clips give identical files. A clip whose two channels are equal is written as mono.
void WriteOgg(const std::string& path, const Clip& clip, double quality, std::optional<Loop> loop);
