// The foods of a restaurant unlock one after another, each at its own level. A new food is unveiled once, when its
// level is first played.
#pragma once

bool IsFoodInPlay(int food);  // its level is reached and it was unveiled
bool IsFoodNew(int food);     // its level is reached, but it hasn't been unveiled yet
void MarkFoodUnveiled(int food);
