// What a screen over a level does when the player cannot pay: the wallet shakes, then he can get gems, or the screen says so.
#pragma once
#include <string_view>

class UIPopup;

void TooFewGems(const UIPopup& screen, std::string_view text, int missing);  // `text`: the part that says so
