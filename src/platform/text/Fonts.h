// The fonts of the game: one heavy round family for each script. Which one shows a sign is decided sign by sign.
#pragma once
#include <SDL_ttf.h>

#include <string_view>

namespace Fonts {
// The middle of the capital letters above the baseline, in parts of the font size: texts are centred by it.
inline constexpr float CapitalMiddle = 0.305f;

// Of the player's language if several have the sign. Latin letters, digits and marks take that of the letters of another
// script around them: else they would be smaller and thinner.
int FaceFor(char32_t sign, bool heavy, char32_t letter = 0);
float Width(std::string_view words, int face);         // at font size 1
TTF_Font* Get(int face, int pixels, int outline = 0);  // until the next call; none if the file is missing
}
