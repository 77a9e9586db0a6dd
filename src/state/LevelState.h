// What happens to the running level as a whole: it begins anew, stands still, goes on, loses its guests; and
// the boosters that change it. The chef, the guests and the clocks are told through Outside.h.
#pragma once
#include <string>

#include "state/Kinds.h"

void ResetShift();  // a level begins: nothing earned, nothing gone wrong, nobody there; chosen boosters stay

// One flag and no counter: whoever resumes first ends the pause for all.
void OnPauseGame();
void UnPauseGame();
void DestroyAllCus();  // hides all guests and forgets them

int CheckLevelRest();   // the level's number within its restaurant; 0 if it is none of this world
bool CheckTypeLevel();  // the goal is coins
int getScore();         // for the high scores
std::string OnGetGoalDescription(LEVEL_TYPE type, int goal = 0);  // "Serve 12 dishes"
std::string GetLevelTrackingFormat(int level);                    // 7 is "0007"

void OnUseBoostLevelscreen();  // takes what was chosen before the level from the player's boosters
void UsingBoostSpeed();        // the chef runs
void UsingBoostCook();         // see CookTime in Items.h
