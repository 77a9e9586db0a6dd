// Something a guest gives flies to the goal's counter of a running level; the counter takes it in.
#pragma once
#include "platform/motion/Tween.h"

// The rest of its way, in a bow, when `tween` has done what comes first. The counter rises by `worth` when it lands.
void FlyToGoal(Tween tween, Node& piece, float seconds, int worth);

// Coins that are counted already: how many, and in levels that ask for them one large and two small ones fly to the counter.
void FlyCoins(Vec2 from, int coins);
