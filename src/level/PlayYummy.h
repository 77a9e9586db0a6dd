// What a guest says of his food: one of three words pops up beside his head, with notes and hearts.
#pragma once
#include "platform/base/Vec2.h"

void ShowYummy(Vec2 at, bool withHearts);
