// Every ten levels a lock blocks the path. Once the player has all keys from the levels before it, it opens
// either the next ten levels or a whole restaurant.
#pragma once

namespace KeyGates {
int NextAfter(int currentLevel);  // level of the next lock for a player who has reached `newest`
void Load(int world);             // fills GameSetting when a map opens, after repairing gaps in a saved game

// Both need all the keys and something that isn't open yet. Otherwise they change nothing and return false.
bool UnlockLevels(int world);
bool OpenRestaurant(int restaurant);
}  // namespace KeyGates
