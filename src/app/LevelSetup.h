// The one way into a level, for the first start, Play, Replay and Restart alike: reads its rules, guests, foods, times
// and prices for the player's upgrades into GameSetting, where its scene finds them. What was chosen before the level
// stays chosen.
#pragma once

// False if there is no such level: the player is told, the running one stays as it was.
bool PrepareAttempt(int restaurant, int level, int rank);

// The same, then opens the kitchen through the loading screen.
bool PlayLevel(int restaurant, int level, int rank);
bool PlayAgain();  // the level that runs now
