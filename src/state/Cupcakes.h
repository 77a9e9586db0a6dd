// The player's cupcakes, each of which restores a guest's patience, and the truck on the map that brings a new
// batch every two hours. The truck can be upgraded to bring larger batches.
#pragma once

namespace Cupcakes {
inline constexpr int Max = 25, Levels = 6;

bool AreOffered();  // the player has reached the level that unlocks the truck
int Held();
int Batch();                       // how many the truck brings at its current level
int NextBatch();                   // how many it would bring after an upgrade; 0 at the highest level
int SecondsToWait();               // until the next batch is ready
int PriceOfWait(int secondsLeft);  // gems
int PriceOfUpgrade();

void Take();  // adds the batch, up to Max cupcakes, and starts the next wait
void EndWait();
void Upgrade();
void Add(int number);  // a negative number uses some
}  // namespace Cupcakes
