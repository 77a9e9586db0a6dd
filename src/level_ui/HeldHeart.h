// Takes a heart when the game is hidden in the middle of a level, and returns it when the game is shown
// again. If the player never comes back, the heart is lost and the map says so at the next start.
#pragma once

void HoldHeartWhileHidden(bool hidden);  // called when the game is hidden or shown again
