// Coins of a guest fly from his place to the counter of the top bar, along the path of his place.
#pragma once
#include "platform/base/Vec2.h"

void FlyCoins(int place, int coins, Vec2 from);
