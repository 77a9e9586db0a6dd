// Changes to the running level as a whole: pausing and resuming it, removing all guests, and using boosters.
#pragma once

// The pause is a flag, not a counter: one call to UnPauseGame resumes the level, however often it was paused.
void OnPauseGame();
void UnPauseGame();
void DestroyAllCus();

void OnUseBoostLevelscreen();     // uses up the boosters chosen before the level
void GiveBackBoostLevelscreen();  // call it before a restart, which uses them up again
void UsingBoostSpeed();           // the chef runs
void UsingBoostCook();            // food cooks faster, see CookSeconds in Items.h
