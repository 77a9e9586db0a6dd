// Every ten levels, a gate blocks the path across the map. The player can open it with the keys of all levels
// before it. Behind it are the next ten levels, and sometimes a new restaurant.
#pragma once

namespace KeyGates {
int NextGate(int currentLevel);  // the first level behind the next gate: 11, 21, 31 ...
void EnterWorld(int world);  // when a map opens: makes this the current world and repairs gaps in the saved game

// Open the next gate: UnlockLevels if only levels are behind it, OpenRestaurant if a new restaurant is there, too.
// If that isn't possible now, for example because keys are missing, they return false and change nothing.
bool UnlockLevels(int world);
bool OpenRestaurant(int restaurant);  // also opens the first restaurant of a world, which has no gate
}  // namespace KeyGates
