// The foods of a restaurant unlock one after another, each at its own level. A new food is introduced once, when
// its level is first played.
#pragma once

bool IsFoodUnlocked(int food);  // its level is reached and it has been introduced
bool IsFoodNew(int food);       // its level is reached, but it hasn't been introduced yet
void MarkFoodIntroduced(int food);
