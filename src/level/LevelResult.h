// The result of a level that is over.
#pragma once
#include <string>

// The coins that a level earns, never below 0. The player gets them only after a win.
// - If the goal is coins, these are the coins counted during the level. Combos, waste and decorations are included.
// - If the goal is dishes or likes, each is worth 10 coins, or 20 with the double-coins booster. Combos add coins,
//   waste costs some, and a win adds the bonus of the decorations.
int LevelCoins(bool won);

bool WasNearlyWon();       // at least four fifths of the goal was reached
std::string LossReason();  // a code for the analytics, such as "ItemFire_"
