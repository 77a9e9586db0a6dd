// The game's fonts. A face is one font file, given by its index in Fonts.cpp.
#pragma once
#include <SDL_ttf.h>

#include <string_view>

namespace Fonts {
// Half the height of a capital letter in the Latin face, relative to the font size. The vertical centre of a line of
// text is this far above its baseline.
inline constexpr float HalfCapHeight = 0.305f;

// Chooses the face for a character; `heavy` asks for the bolder one if its script has two. If the text is in a
// non-Latin script, pass one of its letters as `scriptSample`. Latin letters, digits and punctuation then use
// the face of that script, too, if they look good in it: in the Latin face they would look smaller and thinner than
// the rest.
int FaceFor(char32_t character, bool heavy, char32_t scriptSample = 0);
bool Has(int face, char32_t character);
float Width(std::string_view text, int face);  // at font size 1
// `pixels` is the font size, `outline` the width of the outline in pixels. The font is shared: the next call may
// change both. Returns nullptr if the font can't be loaded.
TTF_Font* Get(int face, int pixels, int outline = 0);
}
