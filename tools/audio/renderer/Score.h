// Music written as text: see the guide for the format.
#pragma once

#include <string>

#include "Song.h"

// Throws an error that names the line when the text is wrong, also when a bar is too long or short.
Song ParseSong(const std::string& text);
