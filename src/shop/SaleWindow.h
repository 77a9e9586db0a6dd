// How long a pack costs less. A sale begins when its card first shows with known prices, runs on while the game is closed and
// ends for good when the pack was bought.
#pragma once
#include "shop/Products.h"

// Both tell the seconds left, 0 while it costs what it always does.
namespace SaleWindow {
int Look(PACK_IAP pack);  // its card shows: begins it if it is time
int Now(PACK_IAP pack);
}  // namespace SaleWindow

int ValuePercent(PACK_IAP pack);  // what the reduced price is worth: 250 for 10 instead of 4; 0 if it isn't lower
