// A guest's praise for the food: one of three words pops up, with two musical notes or with a heart and a note.
#pragma once
#include "platform/base/Vec2.h"

void ShowPraise(Vec2 position, bool withHeart);
