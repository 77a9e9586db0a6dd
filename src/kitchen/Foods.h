// Foods are what new levels add to a restaurant's menu, such as lettuce for burgers. A dish can need several foods.
// Each food has a number from 1 and unlocks at a certain level, see GameSetting.UnlockFood. A new food is introduced
// once, when its level is first played.
#pragma once

constexpr int MaxFoods = 11;  // in a restaurant

bool IsFoodUnlocked(int food);  // its level is reached and it has been introduced
bool IsFoodNew(int food);       // its level is reached, but it hasn't been introduced yet
void MarkFoodIntroduced(int food);
