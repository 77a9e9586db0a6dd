// The game's fonts: one heavy, rounded family for each script. The font is chosen separately for each character.
#pragma once
#include <SDL_ttf.h>

#include <string_view>

namespace Fonts {
// Height of the middle of the capital letters above the baseline, relative to the font size. Texts are centred on it.
inline constexpr float HalfCapHeight = 0.305f;

// If several fonts have the character, prefers the one of the player's language. `letter` is a letter of the
// surrounding non-Latin script, if any. Latin letters, digits and punctuation then use the font of that
// script; otherwise they would look smaller and thinner.
int FaceFor(char32_t character, bool heavy, char32_t letter = 0);
float Width(std::string_view words, int face);         // at font size 1
TTF_Font* Get(int face, int pixels, int outline = 0);  // valid until the next call; nullptr if missing
}
