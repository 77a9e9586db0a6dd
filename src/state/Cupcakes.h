// The player's cupcakes, each of which restores a guest's patience, and the truck on the map that brings them. A
// new batch is ready two hours after the player has collected the last one. A better truck brings more.
#pragma once

namespace Cupcakes {
inline constexpr int MaxCount = 25, MaxTruckLevel = 6;
inline constexpr const char* TruckLevelKey = "CurrentUpgradeCupcake";  // stored key

bool AreUnlocked();  // the player has reached the level that unlocks the truck
int Count();
int BatchSize();                     // how many the truck brings at its current upgrade level
int UpgradedBatchSize();             // how many it would bring after an upgrade; 0 at the highest level
int SecondsUntilNextBatch();         // 0 if a batch is ready
int SkipWaitPrice(int secondsLeft);  // gems
int UpgradePrice();                  // gems; 0 at the highest level

void CollectBatch();   // adds the batch and starts the next wait
void Add(int number);  // a negative number uses some; the player can't have more than MaxCount

// These two don't charge the player.
void SkipWait();
void UpgradeTruck();
}  // namespace Cupcakes
