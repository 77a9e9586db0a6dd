// The game's fonts: a heavy, rounded typeface for each script. The font is chosen separately for each character.
#pragma once
#include <SDL_ttf.h>

#include <string_view>

namespace Fonts {
// Half the height of a capital letter, relative to the font size. Texts are vertically centred at this height.
inline constexpr float HalfCapHeight = 0.305f;

// Chooses the font for a character. If the text is in a non-Latin script, `scriptSample` is one of its letters.
// Latin letters, digits and punctuation then use the font of that script, too: in the Latin font they would look
// smaller and thinner than the rest.
int FaceFor(char32_t character, bool heavy, char32_t scriptSample = 0);
float Width(std::string_view text, int face);          // at font size 1
TTF_Font* Get(int face, int pixels, int outline = 0);  // valid until the next call; nullptr if missing
}
