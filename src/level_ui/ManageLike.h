// In levels that ask for likes, the like of a guest swells over his head and flies to the goal's counter. Only a picture:
// the like is counted already.
#pragma once
#include "platform/base/Vec2.h"

void FlyLike(int line, Vec2 from);  // one at a time from each place: `line`
