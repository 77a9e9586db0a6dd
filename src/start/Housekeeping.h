// What a new start of the program means for the player's stored values: a day played, a new free spin.
#pragma once

void KeepHouse();
