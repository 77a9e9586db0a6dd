// Starts a level, whether for the first time or again. Loads its rules, guests, dishes, times and prices into
// GameSetting, where the level's scene reads them. A booster that the player has chosen stays chosen until they
// have none left.
//
// `level` is numbered within the world. `rank` is the star to win, 1 to 3. Each star of a level has its own goal,
// rule and guests.
#pragma once

// Only loads the level. If there is no such level, returns false and leaves GameSetting unchanged.
bool LoadLevel(int restaurant, int level, int rank);

// Loads the level, then opens the restaurant through the loading screen. If there is no such level, or the restaurant
// isn't installed, returns false; the caller must tell the player.
bool PlayLevel(int restaurant, int level, int rank);
void PlayAgain();  // restarts the level that the player is in; if it can't be loaded, opens the map
