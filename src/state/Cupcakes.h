// The player's cupcakes, each of which restores a guest's patience, and the truck on the map that brings a new
// batch every two hours. The truck can be upgraded to bring larger batches.
#pragma once

namespace Cupcakes {
inline constexpr int MaxCount = 25, MaxTruckLevel = 6;

bool AreUnlocked();  // the player has reached the level that unlocks the truck
int Count();
int BatchSize();                     // how many the truck brings at its current level
int UpgradedBatchSize();             // how many it would bring after an upgrade; 0 at the highest level
int SecondsUntilNextBatch();         // until the next batch is ready
int SkipWaitPrice(int secondsLeft);  // gems
int UpgradePrice();

void CollectBatch();  // adds the batch, up to MaxCount cupcakes, and starts the next wait
void SkipWait();
void UpgradeTruck();
void Add(int number);  // a negative number uses some
}  // namespace Cupcakes
