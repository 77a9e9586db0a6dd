// Every ten levels a lock stands on the way. It opens once all keys before it are there, and then either the next ten
// levels or a whole restaurant.
#pragma once

namespace KeyLocks {
int NextAfter(int newest);  // the level that the next lock lies on, for who has come that far
void Load(int world);       // into GameSetting, when a map opens; what a saved game lacks is put right before

// Both only when the keys are there and nothing was opened there before; else they change nothing and say so.
bool OpenLevels(int world);
bool OpenRestaurant(int restaurant);
}  // namespace KeyLocks
