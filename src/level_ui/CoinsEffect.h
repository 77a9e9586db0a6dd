// A guest pays: one large coin and two small ones fly from him to the counter of the top bar. Only a picture: the coins are
// counted by whoever calls.
#pragma once
#include "platform/base/Vec2.h"

void FlyCoins(Vec2 from);
