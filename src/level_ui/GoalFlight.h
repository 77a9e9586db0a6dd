// Flights of coins, dishes and likes from a guest to the goal counter of the running level.
#pragma once
#include "platform/motion/Tween.h"

// Continues `tween` with a curved flight of `piece` to the goal counter, which rises by `worth` on landing.
void FlyToGoal(Tween tween, Node& piece, float seconds, int worth);

// Shows how many coins were earned. In levels whose goal is coins, one large and two small coins also fly to
// the counter. The amount itself is already counted.
void FlyCoins(Vec2 from, int coins);
