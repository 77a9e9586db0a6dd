// Every ten levels, a gate blocks the path across the map. The player can open it with the keys of all levels
// before it. Behind it are the next ten levels, and sometimes a new restaurant.
#pragma once

namespace KeyGates {
int NextGate(int currentLevel);  // for a player at this level; see WorldProgress::nextGate
void Load(int world);            // when a map opens: repairs gaps in a saved game, then fills GameSetting

// Open the next gate. False, without any change, if keys are missing or there is nothing of this kind to open.
bool UnlockLevels(int world);
bool OpenRestaurant(int restaurant);
}  // namespace KeyGates
