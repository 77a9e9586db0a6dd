// Takes a heart when the game goes into the background in the middle of a level, and gives it back when the
// game returns to the foreground. If the player closes the game instead, the heart is lost, and the map says
// so after the next start.
#pragma once

void UpdateHeldHeart(bool isInBackground);  // call this when the game leaves the foreground or returns to it
