// Clips written as Ogg Vorbis files.
#pragma once

#include <optional>
#include <string>

#include "Clip.h"

// The part of a clip that repeats, in frames.
struct Loop {
    size_t start, length;
};

// Equal clips give equal files. A clip with two equal sides is written as mono.
void WriteOgg(const std::string& path, const Clip& clip, double quality, std::optional<Loop> loop);
