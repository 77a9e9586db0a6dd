// Takes a heart when the game goes into the background in the middle of a level, and returns it when the game
// is back. If the player closes the game instead, the heart is lost, and the map says so after the next
// start.
#pragma once

void UpdateHeldHeart(bool isHidden);  // call this whenever the game is hidden or shown again
