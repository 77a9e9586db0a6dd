// The only way to start a level, whether for the first time or by Play, Replay or Restart. Reads its rules, guests,
// foods, times and prices into GameSetting for the level's scene, with the player's upgrades. Boosters chosen before
// the level stay chosen.
#pragma once

// False if there is no such level. The settings of the current one are then unchanged.
bool PrepareAttempt(int restaurant, int level, int rank);

// Prepares the level, then opens its kitchen through the loading screen. False if there is no such level: the caller
// tells the player.
bool PlayLevel(int restaurant, int level, int rank);
void PlayAgain();  // restarts the current level; if it can't be prepared, opens the map, which says so
