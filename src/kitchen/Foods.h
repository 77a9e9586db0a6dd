// The foods of a restaurant come into play one after the other, each at its level. A new one is unveiled once, when its
// level first begins.
#pragma once

bool IsFoodInPlay(int food);  // its level is reached and it was unveiled
bool IsFoodNew(int food);     // its level is reached, the unveiling is still to come
void RememberFood(int food);
