// Changes to the running level as a whole: pausing and resuming it, removing all guests, and using boosters.
#pragma once

// The pause is a flag, not a counter: one call to UnPauseGame resumes the level, however often it was paused. While the
// pause menu is open, UnPauseGame does nothing.
void OnPauseGame();
void UnPauseGame();
void DestroyAllCus();  // removes all guests, who fade out

// Takes the boosters chosen before the level out of the player's stock. The speed booster is taken later, when the
// level starts.
void OnUseBoostLevelscreen();
// Gives back the used boosters that last for the whole level: those chosen before it, speed and fast cooking. Call
// this if the level restarts, which takes the chosen ones again.
void GiveBackBoosters();
// Gives back all boosters used in this level, even those for a rescue. Call this if the player has to leave the level
// through no fault of their own.
void GiveBackAllBoosters();
void UsingBoostSpeed();  // starts the speed booster: the chef gets faster
void UsingBoostCook();   // starts the fast-cooking booster, see CookSeconds in Items.h
