// What a guest says of his food: "yummy", "tasty", "good".
#pragma once
#include "platform/base/Vec2.h"

void ShowYummy(int line, Vec2 at);
