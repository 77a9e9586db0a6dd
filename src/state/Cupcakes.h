// The player's cupcakes and the truck that brings a batch of them every two hours: stock, waiting time and prices,
// for the truck on the map, its screen and the cupcake button of a level.
#pragma once

namespace Cupcakes {
inline constexpr int Max = 25, Levels = 6;

bool AreOffered();  // whether the player has reached the level from which the truck comes
int Held();
int Batch();                       // how many the truck brings at its upgrade level
int NextBatch();                   // the same one level higher; 0 at the last level
int SecondsToWait();               // 0: the next batch is ready
int PriceOfWait(int secondsLeft);  // gems
int PriceOfUpgrade();

void Take();  // takes as many as fit and starts the next wait
void EndWait();
void Upgrade();
void Add(int number);  // negative: the player used some
}  // namespace Cupcakes
