// The player's cupcakes, and the truck that brings a batch of them every two hours: what he has, waits for and pays. The
// truck on the map, its screen and the button of a level all ask here.
#pragma once

namespace Cupcakes {
inline constexpr int Most = 25, Levels = 6;

bool AreOffered();  // the truck comes to the map from a level on
int Held();
int Batch();                       // what the truck brings at its level
int NextBatch();                   // a level higher; 0: it is at its last
int SecondsToWait();               // 0: the next ones are there
int PriceOfWait(int secondsLeft);  // gems
int PriceOfUpgrade();

void Take();  // as many as fit; the next wait begins
void EndWait();
void Upgrade();
void Add(int number);  // below 0: he used some
}  // namespace Cupcakes
