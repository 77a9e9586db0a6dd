// Parses songs, which are written as text. content/audio/guide.md describes the format.
#pragma once

#include <string>

#include "Song.h"

// Throws if the text is invalid, for example if a bar is too long or too short.
Song ParseSong(const std::string& text);
