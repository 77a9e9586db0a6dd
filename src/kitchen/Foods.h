// The foods of a restaurant are the 11 steps by which its menu grows. Each has a number from 1 and unlocks at
// its own level, see GameSetting.UnlockFood. A new food is introduced once, when its level is first played.
#pragma once

constexpr int MaxFoods = 11;

bool IsFoodUnlocked(int food);  // its level is reached and it has been introduced
bool IsFoodNew(int food);       // its level is reached, but it hasn't been introduced yet
void MarkFoodIntroduced(int food);
