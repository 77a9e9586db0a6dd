// Gives the player the upgrades that are usual at a level, and marks tutorials as seen, including those of all
// levels in the same world. `rank` is the star that the player is about to win there, 1 to 3.
#pragma once

void Equip(int restaurantId, int level, int rank);
