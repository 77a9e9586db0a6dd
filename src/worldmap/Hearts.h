// Hearts are lost with levels and come back one by one.
#pragma once

// One heart less, and the clock that brings them back runs. False if there was none to take or if they are unlimited now.
bool TakeHeart();

// Somebody without a heart wants to play: brings back one that is due.
void RefillHeart();
bool MayPlay();  // has a heart, or unlimited ones
