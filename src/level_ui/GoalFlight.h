// Flights of coins, dishes and likes from a guest to the goal counter of the running level.
#pragma once
#include "platform/motion/Tween.h"

// After `tween`, flies `piece` in a curve to the goal counter, which rises by `amount` when the piece lands.
void FlyToGoal(Tween tween, Node& piece, float seconds, int amount);

// Shows "+5" for five coins at `from`. In levels whose goal is coins, one large and two small coins also fly
// from there to the counter. This is only an animation: the level has already counted the coins.
void FlyCoins(Vec2 from, int coins);
