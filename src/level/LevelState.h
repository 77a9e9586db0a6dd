// What happens to the running level as a whole: it begins anew, stands still, goes on, loses its guests; and the boosters
// that change it.
#pragma once

// One flag and no counter: whoever resumes first ends the pause for all.
void OnPauseGame();
void UnPauseGame();
void DestroyAllCus();  // hides all guests and forgets them

void OnUseBoostLevelscreen();     // takes what was chosen before the level from the player's boosters
void GiveBackBoostLevelscreen();  // the level begins anew, and will take it again
void UsingBoostSpeed();           // the chef runs
void UsingBoostCook();            // see CookTime in Items.h
