// Coins, dishes and likes that fly to the goal counter of the running level. The flights are only animations: the
// level has already counted what flies.
#pragma once
#include "platform/motion/Tween.h"

// Adds a last segment to `tween`, in which `piece` flies to the goal counter. The number on the counter rises by
// `amount` when the piece lands.
void FlyToGoal(Tween tween, Node& piece, float seconds, int amount);

// Shows "+5" for five coins at `from`. In levels whose goal is coins, one large and two small coins also fly
// from there to the counter.
void FlyCoins(Vec2 from, int coins);
