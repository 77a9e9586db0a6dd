// Changes to the running level as a whole: pausing, resuming, removing all guests, and the boosters.
#pragma once

// The pause is a flag, not a counter: the first caller who resumes ends it for everyone.
void OnPauseGame();
void UnPauseGame();
void DestroyAllCus();  // removes all guests

void OnUseBoostLevelscreen();     // uses up the boosters chosen before the level
void GiveBackBoostLevelscreen();  // when the level restarts, which uses them up again
void UsingBoostSpeed();           // the chef runs
void UsingBoostCook();            // see CookTime in Items.h
