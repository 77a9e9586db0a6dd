// A guest's praise for his food: one of three words pops up beside his head, with notes and perhaps hearts.
#pragma once
#include "platform/base/Vec2.h"

void ShowYummy(Vec2 position, bool withHearts);
