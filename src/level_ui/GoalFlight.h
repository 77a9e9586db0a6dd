// Something a guest gives flies to the goal's counter of a running level; the counter takes it in.
#pragma once
#include "platform/motion/Tween.h"

// The rest of its way, in a bow, when `tween` has done what comes first. The counter rises by `worth` when it lands.
void FlyToGoal(Tween tween, Node& piece, float seconds, int worth);
