// A guest's praise for the food: one of three words pops up, with musical notes and perhaps hearts.
#pragma once
#include "platform/base/Vec2.h"

void ShowPraise(Vec2 position, bool withHearts);
