// In levels that ask for dishes, each one that is served shows up at the guest and flies to the goal's counter. Only a
// picture: the dish is counted already.
#pragma once
#include "platform/base/Vec2.h"

void FlyDish(Vec2 from);
