// Gives the player about the equipment that tools/balance/tables.py expects at a level, and marks the tutorials of
// all levels in the same world as seen. `rank` is the star that the player is about to win there, 1 to 3.
#pragma once

void Equip(int restaurantId, int level, int rank);
