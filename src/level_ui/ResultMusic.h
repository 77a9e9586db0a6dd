// The music of the win and lose screens.
#pragma once
#include <string>

class UIPopup;

// Silences the kitchen and plays a jingle, which ends with the screen. After the jingle, the music of the map begins,
// because players take their time here and in the upgrades, which open from here.
void PlayResultMusic(UIPopup& screen, const std::string& jingle);
