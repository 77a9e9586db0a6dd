// A like flies from a guest to the counter, in levels that ask for likes.
#pragma once
#include "platform/base/Vec2.h"

void FlyLike(int line, Vec2 from);
